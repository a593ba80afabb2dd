/** For the whole game when it runs inside WeChat: who it is there, and what the operator has there. */
export interface WeChatSettings {
  /** The game's name, as customer service reads it. */
  name: string;
  appId: string;
  channelKey: string;
  /** Number of the shop at the platform. */
  offerId: string;

  /** Ad units by kind. Where there are several, each gets its turn. */
  videoUnits: readonly string[];
  bannerUnits: readonly string[];
  interstitialUnits: readonly string[];
  gridUnits: readonly string[];

  /** A message to friends takes one of the titles and one of the pictures. */
  shareTitles: readonly string[];
  shareImages: readonly string[];
  shareId: string;

  /** The two collectors of statistics. */
  events: { appId: string; serverUrl: string; publicKey: string };
  growth: { accessToken: string };
}

/**
 * What differs between deployments: addresses, keys and the operator's texts. The defaults are for a game on one
 * machine, where the page's own server answers every request.
 *
 * A build takes other values from the environment variable VITE_SETTINGS (JSON, any part of this record); a running
 * game from `applySettings`.
 */
export interface Settings {
  /** The game runs inside WeChat, with its login, ads and shop; null: it does not. */
  wechat: WeChatSettings | null;
  /**
   * The game has an account, purchases and uploads, through its host application or, without one, the page; false: it
   * has none of them.
   */
  hasServices: boolean;
  /** Name of the global object by which the host application can be called. Without a host the page replaces it. */
  hostObject: string;
  /** Manifest of the art and tables that the host application brings along; empty when they come with the page. */
  manifestUrl: string;

  /**
   * Events that are always on, run after run, whatever the operator sets, by their names in the `EVENTS` table. Some
   * come in no other way, such as "celebration" and "openBox".
   */
  events: readonly string[];
  /** The spring trial, which is over: it comes back season by season, as the operator's answer says. */
  springTrial: boolean;
  /** The ladder of scores, usually off: the map leads to it in place of the duels. Its seasons are the operator's. */
  scoreLadder: boolean;
  /** The newcomers' ladder of duels, usually off: until it is over for a player, the others are closed to him. */
  newcomersLadder: boolean;
  /** Companions can defend two lines of the camp at night, usually off. Two signs in the camp open their line-ups. */
  defenceLines: boolean;

  /** Account service, such as "https://accounts.example.com"; empty: it lies beside the page. */
  accountUrl: string;
  /** Game service with the ladders and rankings, in the same way. */
  gameUrl: string;
  /** Who a debug build is at the game service. */
  debugOpenId: string;
  /** Service that stores a few values of each player; it has a login of its own, and its requests are signed. */
  storedValuesUrl: string;
  /** Signs those requests and the save's digest. */
  signingKey: string;
  /** Milliseconds that a service has for its answer. */
  timeOut: number;

  /** Lines below the start button: rights holder, registration, publisher, operator, approval, licence. */
  publication: readonly string[];
  /** Filing number of the site, and the page that looks it up. */
  filingNumber: string;
  filingUrl: string;
  /** Points of the age-rating notice. */
  ageRating: readonly string[];
  /** Page that lists the other firms' SDKs in the game. */
  sdkListUrl: string;
  /** How players reach customer service; shown where the game sends them there. */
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

/** Changes settings. Throws for an unknown name, which is probably misspelt. */
export function applySettings(changes: Partial<Settings>): void {
  for (const name of Object.keys(changes)) {
    if (!(name in settings)) throw new Error(`There is no setting "${name}".`);
  }
  Object.assign(settings, changes);
}

const built: string | undefined = import.meta.env?.VITE_SETTINGS;
if (built) applySettings(JSON.parse(built));
