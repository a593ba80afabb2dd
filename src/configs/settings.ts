/** Data that identifies the game in WeChat, and the operator's accounts there. */
export interface WeChatSettings {
  /** The game's name as customer service sees it. */
  name: string;
  appId: string;
  channelKey: string;
  /** Id of the game's shop in WeChat. */
  offerId: string;

  /** Ids of ad units by type. If there are several, they are used in rotation. */
  videoUnits: readonly string[];
  bannerUnits: readonly string[];
  interstitialUnits: readonly string[];
  gridUnits: readonly string[];

  /** Titles and pictures for sharing the game. One of each is chosen at random. */
  shareTitles: readonly string[];
  shareImages: readonly string[];
  shareId: string;

  /** Accounts at the two statistics services. */
  events: { appId: string; serverUrl: string; publicKey: string };
  growth: { accessToken: string };
}

/**
 * Settings that differ between deployments: URLs, keys and the operator's texts. The defaults are for a local game,
 * where the page's own server handles all requests.
 *
 * There are two ways to change settings. At build time, set the environment variable VITE_SETTINGS to a JSON object
 * with the changed values. At run time, call `applySettings`.
 */
export interface Settings {
  /** Set this if the game runs in WeChat and uses its login, ads and shop. */
  wechat: WeChatSettings | null;
  /**
   * Whether the game supports accounts, purchases and uploads, which are provided by the host application or, if there
   * is none, by the page.
   */
  hasServices: boolean;
  /** Name of the global object that the host application provides. If it doesn't exist, the page replaces the host. */
  hostObject: string;
  /**
   * URL of the manifest for updates of art and tables. Leave it empty if these files are updated together with the
   * page.
   */
  manifestUrl: string;

  /**
   * Events that are always active, even if the operator has disabled them. Use the names from the `EVENTS` table. Some
   * events, such as "celebration" and "openBox", can only be enabled here.
   */
  events: readonly string[];
  /** Enables the spring trial, an event that has ended. The operator sets its seasons. */
  springTrial: boolean;
  /** Enables the score ladder. The map then leads to it instead of the duels. The operator sets its seasons. */
  scoreLadder: boolean;
  /** Enables the newcomers' duel ladder. The other ladders are locked for a player until it has ended. */
  newcomersLadder: boolean;
  /** Allows companions to defend two lines of the camp at night. The player chooses them at two signs in the camp. */
  defenceLines: boolean;

  /**
   * URL of the account service, such as "https://accounts.example.com". By default, the service is in the same folder
   * as the page.
   */
  accountUrl: string;
  /** URL of the game service, which provides the ladders and rankings. Same format as `accountUrl`. */
  gameUrl: string;
  /** Player id that debug builds use at the game service. */
  debugOpenId: string;
  /** URL of a service that stores a few values per player. It has its own login, and requests must be signed. */
  storedValuesUrl: string;
  /** Key for signing requests to `storedValuesUrl` and the digest of a save. */
  signingKey: string;
  /** Timeout for requests to services, in milliseconds. */
  timeOut: number;

  /** Legal information below the start button: rights holder, registration, publisher, operator, approval, licence. */
  publication: readonly string[];
  /** Official registration number of the website. Players can check it at `filingUrl`. */
  filingNumber: string;
  filingUrl: string;
  /** Paragraphs of the age-rating notice. */
  ageRating: readonly string[];
  /** URL of a page that lists the third-party SDKs in the game. */
  sdkListUrl: string;
  /** Contact details of customer service. */
  customerService: string;
}

export const settings: Settings = {
  wechat: null,
  hasServices: true,
  hostObject: 'campHost',
  manifestUrl: '',
  events: [],
  springTrial: false,
  scoreLadder: false,
  newcomersLadder: false,
  defenceLines: false,

  accountUrl: '',
  gameUrl: '',
  debugOpenId: '',
  storedValuesUrl: '',
  signingKey: '',
  timeOut: 10_000,

  publication: ['本机试玩版本，未公开发行'],
  filingNumber: '',
  filingUrl: '',
  ageRating: [
    '本游戏适合年满16周岁的用户使用。',
    '本游戏以虚构的末日求生为背景，情节和画面与现实生活无关。',
    '本游戏的主要玩法是外出探索、营地建设和伙伴养成，有助于锻炼反应和规划能力。',
  ],
  sdkListUrl: '',
  customerService: '',
};

/** Changes settings. Throws if a name doesn't exist, because it is probably misspelt. */
export function applySettings(changes: Partial<Settings>): void {
  for (const name of Object.keys(changes)) {
    if (!(name in settings)) throw new Error(`There is no setting "${name}".`);
  }
  Object.assign(settings, changes);
}

const built: string | undefined = import.meta.env?.VITE_SETTINGS;
if (built) applySettings(JSON.parse(built));
