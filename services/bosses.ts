import { chance } from '../content/world/chance';
import type { Account, Accounts } from './accounts';
import { springAt } from './calendar';
import { dayAt } from './ladder/group';
import { faceOf, PEOPLE } from './ladder/people';
import { code, member, numberOf, Refusal, textOf, type House, type Topic } from './topic';

/** Why somebody isn't heard. */
const CLOSED = 1510;
const NO_TRIES = 1701;
const TRIES = 3;
const SHOWN = 100;
const NAME = 40;

/** Lives of a day's five bosses, in blows of the best hunter. */
const LIVES = [8, 10, 12, 15, 20];
/** What a camp deals that has just come: nobody's bosses are weaker. */
const LEAST = 1e6;
/** Share of all lives that the other camps take in a day. */
const OTHERS = 0.9;
const DAY = 86_400_000;

interface BossDay {
  day: string;
  ohps: number[];
  /** By those who play here. */
  hurt: number[];
}

interface Hunter {
  nickname: string;
  headicon: number;
  avatarFrame: number;
  roleTitle: number;
  roleSkinId: number;
  meleeWid: number;
  damage: number;
  best: number;
  /** Of `day`. */
  tries: number;
  day: number;
}

interface Season {
  days: BossDay[];
  hunters: Record<string, Hunter>;
}

type Ranked = Omit<Hunter, 'best' | 'tries' | 'day'> & { userId: number };

/** Seasons in which all players fight the same bosses, five a day. Whoever plays alone has a hundred camps at his side. */
export const bosses = ({ shelf, now }: House, all: Accounts): Topic => {
  const fileOf = (season: number): string => `bosses/${season}`;
  all.farewells.push(async (id) => {
    const { number } = springAt(now());
    // Older ones are shown to nobody.
    for (const file of [fileOf(number), fileOf(number - 1)]) {
      const season = await shelf.find<Season>(file);
      if (!season?.hunters[id]) continue;
      delete season.hunters[id];
      await shelf.keep(file);
    }
  });
  const empty = (): Season => ({ days: [], hunters: {} });
  const bestOf = ({ hunters }: Season): number =>
    Math.max(LEAST, ...Object.values(hunters).map((hunter) => hunter.best));

  /** The season that runs now, or has ended last, with all its days so far. */
  async function look(): Promise<{ season: Season; number: number; begun: number; isOpen: boolean }> {
    const { number, start, days } = springAt(now());
    const season = await shelf.take(fileOf(number), empty);
    const passed = Math.floor((now() - start) / DAY);
    const begun = Math.min(passed + 1, days);
    if (season.days.length < begun) {
      const before = (await shelf.find<Season>(fileOf(number - 1))) ?? empty();
      const blow = Math.max(bestOf(season), bestOf(before));
      for (let day = season.days.length; day < begun; day++) {
        const ohps = LIVES.map((blows) => blows * blow);
        season.days.push({ day: String(dayAt(start) + day), ohps, hurt: LIVES.map(() => 0) });
      }
      await shelf.keep(fileOf(number));
    }
    return { season, number, begun, isOpen: passed < days };
  }

  /** The other camps go on all day, from the first boss to the last. */
  function livesOf({ day, ohps, hurt }: BossDay): number[] {
    const passed = Math.min(Math.max(now() / DAY + 1 / 3 - Number(day), 0), 1);
    let theirs = OTHERS * passed * ohps.reduce((sum, hp) => sum + hp, 0);
    return ohps.map((hp, boss) => {
      const left = Math.max(hp - hurt[boss], 0);
      const taken = Math.min(left, theirs);
      theirs -= taken;
      return Math.round(left - taken);
    });
  }

  /** Everybody who has hurt somebody, the best first. */
  function board(season: Season, number: number): Ranked[] {
    const [first] = season.days;
    if (!first) return [];
    const passed = Math.min(now() / DAY + 1 / 3 - Number(first.day), season.days.length);
    const blow = first.ohps[0] / LIVES[0];
    const people = Array.from({ length: PEOPLE }, (_, i): Ranked => {
      const { nickname, headicon, avatar_frame, role_title, role_skin_id } = faceOf(i + 1, 60);
      const strength = 0.02 + 1.2 * chance(1000 * number + i)() ** 2;
      return {
        userId: i + 1,
        ...{ nickname, headicon, avatarFrame: avatar_frame, roleTitle: role_title, roleSkinId: role_skin_id },
        meleeWid: 1 + (i % 20),
        damage: Math.round(blow * TRIES * passed * strength),
      };
    });
    const players = Object.entries(season.hunters).map(([id, { best: _, tries: __, day: ___, ...hunter }]) => ({
      userId: Number(id),
      ...hunter,
    }));
    return [...players, ...people].filter(({ damage }) => damage > 0).sort((a, b) => b.damage - a.damage);
  }

  async function save({ id }: Account, body: unknown): Promise<void> {
    const { season, number, isOpen } = await look();
    if (!isOpen) throw new Refusal(CLOSED, '赛季未开放!');
    const damage = numberOf(body, 'damage');
    const boss = numberOf(body, 'boss') - 1;
    const of = season.days.find(({ day }) => day === String(member(body, 'day')));
    if (!of || !(boss in LIVES) || damage < 0) throw new Refusal(code.badRequest, '接口body参数异常!');
    const today = dayAt(now());
    const known = season.hunters[id];
    const tries = known?.day === today ? known.tries : 0;
    if (tries >= TRIES) throw new Refusal(NO_TRIES, '到达次数上限！');
    // Whatever is refused does no harm: all is read before anything changes.
    const hunter: Hunter = {
      nickname: textOf(body, 'nickname', NAME),
      headicon: numberOf(body, 'headicon'),
      avatarFrame: numberOf(body, 'avatarFrame'),
      roleTitle: numberOf(body, 'roleTitle'),
      roleSkinId: numberOf(body, 'roleSkinId'),
      meleeWid: numberOf(body, 'meleeWid'),
      damage: (known?.damage ?? 0) + damage,
      best: Math.max(known?.best ?? 0, damage),
      // A blow that did nothing isn't counted by the game either.
      tries: tries + (damage ? 1 : 0),
      day: today,
    };
    season.hunters[id] = hunter;
    of.hurt[boss] += damage;
    await shelf.keep(fileOf(number));
  }

  return {
    personal: {
      'POST /default/qorvNian/reqNianBoss': async () => ({
        bossInfos: (await look()).season.days.map((of) => ({ day: of.day, hps: livesOf(of), ohps: of.ohps })),
      }),
      'POST /default/qorvNian/saveNian': save,
      'POST /default/qorvNian/reqNianRank': async ({ id }, body) => {
        const { season, number } = await look();
        const isLast = body instanceof Object && (body as { period?: unknown }).period === 1;
        const asked = isLast ? ((await shelf.find<Season>(fileOf(number - 1))) ?? empty()) : season;
        const all = board(asked, isLast ? number - 1 : number);
        const at = all.findIndex(({ userId }) => userId === id);
        return { userRank: at + 1, userDamage: all[at]?.damage ?? 0, rankList: all.slice(0, SHOWN) };
      },
    },
  };
};
