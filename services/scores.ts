import { scoreTiers } from '../content/economy/ladders';
import type { Account, Accounts } from './accounts';
import { ROUND_DAYS, ROUNDS, seasonAt, startOf, type Run } from './calendar';
import { no } from './ladder/group';
import { faceOf, PEOPLE } from './ladder/people';
import { numberOf, readJson, Refusal, textOf, type House, type Topic } from './topic';

const DAY = 86_400_000;
const SHOWN = 100;
const LONGEST = 1000;
const GRADES = Object.keys(scoreTiers).length;
/** Whoever ends a season up to here plays the next one a grade higher. */
const PROMOTED = 20;
/** Share of their best that the others have on a season's first day, and how far the first of them come. */
const BEGINS = 0.55;
const BEST = 1.2;

interface Scorer {
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  /** Clothes and blade, as the game sent them. */
  data: string;
  score: number;
  /** At the end of the last round; 0 for who had no score. */
  lastRank: number;
}
interface Board {
  scorers: Record<string, Scorer>;
  /** Rounds that were closed. */
  rounds: number;
}
interface Place {
  season: number;
  grade: number;
}
type Ranked = Omit<Scorer, 'lastRank'> & { userId: number };

/** What a board reads of a save; any of it may be missing. */
interface Saved {
  playerName?: unknown;
  playerHeadId?: unknown;
  playerHeadFrameId?: unknown;
  curUseRoleTitle?: unknown;
  playerInfo?: { curUseSkin?: unknown; weapon_melee?: number };
  weaponBag?: Record<number, { type?: unknown } | undefined>;
  bossTestDt?: { maxRecordNum?: unknown };
  gameModeCataclysmDt?: { curLevelId?: unknown };
}

function looksIn({ playerName, playerInfo, weaponBag, ...of }: Saved): Record<Looks, number> & { nickname: string } {
  return {
    nickname: typeof playerName === 'string' ? playerName : '',
    headicon: Number(of.playerHeadId) || 1,
    avatarFrame: Number(of.playerHeadFrameId) || 1,
    roleTitle: Number(of.curUseRoleTitle) || 0,
    roleSkinId: Number(playerInfo?.curUseSkin) || 1,
    meleeWid: Number(weaponBag?.[playerInfo?.weapon_melee ?? 0]?.type) || 0,
  };
}
/** With a score by its board's name. */
type Far = Record<string, number | string>;
type Looks = 'headicon' | 'avatarFrame' | 'roleTitle' | 'roleSkinId' | 'meleeWid';

/** What the others have reached, the best first. They get better every day. */
function others(grade: number, { start }: Run, time: number): Ranked[] {
  const { killReward } = scoreTiers[grade + 1];
  const most = BEST * Number(killReward[killReward.length - 1][0]);
  const days = Math.min(Math.floor((time - start) / DAY), ROUNDS * ROUND_DAYS - 1);
  const form = BEGINS + ((1 - BEGINS) * days) / (ROUNDS * ROUND_DAYS - 1);
  return Array.from({ length: PEOPLE }, (_, i) => {
    const id = ((i * 37 + grade * 11) % PEOPLE) + 1;
    const { nickname, headicon, avatar_frame, role_title, role_skin_id } = faceOf(id, 60 + 40 * grade);
    return {
      userId: id,
      ...{ nickname, headpic: headicon, avatarFrame: avatar_frame, roleTitle: role_title },
      score: Math.round(most * form * (0.05 + 0.95 * (1 - i / PEOPLE) ** 1.6)),
      data: JSON.stringify({ meleeWId: 1 + (id % 9), roleSkinId: role_skin_id }),
    };
  });
}

/** The ladder of scores: the best run of a season counts, among players of the same grade. */
export const scores = ({ shelf, now }: House, all: Accounts): Topic => {
  const boardFile = ({ season, grade }: Place): string => `scores/${season}-${grade}`;
  all.farewells.push(async (id) => {
    const at = await shelf.find<Place>(`scores/players/${id}`);
    const board = at && (await shelf.find<Board>(boardFile(at)));
    if (!board) return;
    delete board.scorers[id];
    await Promise.all([shelf.keep(boardFile(at)), shelf.drop(`scores/players/${id}`)]);
  });

  const rank = (board: Board, grade: number, run: Run, time: number): Ranked[] => {
    const players = Object.entries(board.scorers).map(([id, { lastRank: _, ...one }]) => ({
      userId: Number(id),
      ...one,
    }));
    return [...players.filter(({ score }) => score > 0), ...others(grade, run, time)].sort((a, b) => b.score - a.score);
  };

  async function boardOf(at: Place, run: Run): Promise<Board> {
    const board = await shelf.take<Board>(boardFile(at), () => ({ scorers: {}, rounds: 0 }));
    const over = Math.min(Math.floor((now() - run.start) / (ROUND_DAYS * DAY)), ROUNDS);
    if (board.rounds >= over) return board;
    board.rounds = over;
    const ranked = rank(board, at.grade, run, run.start + over * ROUND_DAYS * DAY - 1);
    for (const [id, scorer] of Object.entries(board.scorers)) {
      scorer.lastRank = ranked.findIndex(({ userId }) => userId === Number(id)) + 1;
    }
    await shelf.keep(boardFile(at));
    return board;
  }

  /** In the season that runs, or has just ended. */
  async function enter({ id }: Account): Promise<{ run: Run; at: Place; board: Board }> {
    const run = seasonAt(now());
    const file = `scores/players/${id}`;
    const at = await shelf.take<Place>(file, () => ({ season: run.number, grade: 0 }));
    if (at.season !== run.number) {
      const before = await boardOf(at, { ...run, start: startOf(at.season) });
      const last = before.scorers[id]?.lastRank ?? 0;
      const isBetter = last > 0 && last <= PROMOTED;
      Object.assign(at, { season: run.number, grade: Math.min(at.grade + (isBetter ? 1 : 0), GRADES - 1) });
      await shelf.keep(file);
    }
    return { run, at, board: await boardOf(at, run) };
  }

  async function save(player: Account, body: unknown): Promise<object> {
    const { run, at, board } = await enter(player);
    if (board.rounds >= ROUNDS) throw new Refusal(no.over, '新赛季未开始!');
    const known = board.scorers[player.id];
    const score = Math.max(known?.score ?? 0, Math.floor(numberOf(body, 'score')));
    board.scorers[player.id] = {
      nickname: textOf(body, 'nickname', 40),
      headpic: numberOf(body, 'headicon'),
      avatarFrame: numberOf(body, 'avatarFrame'),
      roleTitle: numberOf(body, 'roleTitle'),
      data: textOf(body, 'data', LONGEST),
      score,
      lastRank: known?.lastRank ?? 0,
    };
    await Promise.all([shelf.keep(boardFile(at)), shelf.keep(`scores/players/${player.id}`)]);
    return { timestamp: now(), grade: at.grade, score, season: run.number };
  }

  async function look(player: Account): Promise<object> {
    const { run, at, board } = await enter(player);
    const ranked = rank(board, at.grade, run, now());
    const own = board.scorers[player.id];
    return {
      season: run.number,
      period: board.rounds + 1,
      userRank: {
        rank: ranked.findIndex(({ userId }) => userId === player.id) + 1,
        score: own?.score ?? 0,
        lastGrade: at.grade,
        lastRank: own?.lastRank ?? 0,
      },
      rankList: ranked.slice(0, SHOWN),
    };
  }

  /** Boards for which no game sends a score: how far the player himself has come stands in his save. */
  const unsent =
    (field: string, of: (score: number) => number, own: (record: Saved) => unknown) =>
    ({ id, save }: Account): object => {
      const record = (readJson(save) as { netData?: Saved } | undefined)?.netData ?? {};
      const entries: Far[] = others(0, seasonAt(now()), now()).map(({ data, headpic: headicon, score, ...one }) => {
        const { meleeWId: meleeWid, roleSkinId } = JSON.parse(data);
        return { ...one, headicon, meleeWid, roleSkinId, [field]: of(score) };
      });
      const best = Number(own(record)) || 0;
      if (best > 0) entries.push({ userId: id, ...looksIn(record), [field]: best });
      entries.sort((a, b) => Number(b[field]) - Number(a[field]));
      return { userRank: entries.findIndex(({ userId }) => userId === id) + 1, rankList: entries.slice(0, SHOWN) };
    };

  return {
    personal: {
      'POST /default/qorvGradeChallenge/saveRank': save,
      'POST /default/qorvGradeChallenge/reqRank': look,
      'POST /default/qorvGradeChallenge/reqBossHellRank': unsent(
        'damage',
        (score) => score * 100_000,
        ({ bossTestDt }) => bossTestDt?.maxRecordNum,
      ),
      'POST /default/qorvGradeChallenge/reqRank2': unsent(
        'maxLevel',
        (score) => 1 + Math.floor(score / 4),
        ({ gameModeCataclysmDt }) => gameModeCataclysmDt?.curLevelId,
      ),
    },
  };
};
