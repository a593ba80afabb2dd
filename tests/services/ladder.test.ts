/*
 * Plays the arena through the routes of `createServices`, in the same process and with a clock
 * that the tests control. The services read the shared variable `now` at each request, so adding
 * to it lets a duel, a day or a whole season pass at once. Before each test, the clock goes back
 * to the start of season 40 and `me` logs in to new services. Further players must be created with
 * `me.services`, or they would be in a different world. Most tests upload a team, which gives the
 * player a rank, then fight and read the ladder or the log again.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { createServices } from '../../services';
import { seasonStart } from '../../services/calendar';
import { botTeam } from '../../services/ladder/bots';
import { Group, newGroup, type Rules } from '../../services/ladder/group';
import { strengthOf } from '../../services/ladder/strength';
import { Player } from './player';

const DAY = 86_400_000;
const START = seasonStart(40);
/**
 * Long enough for the server to accept the end of a duel. After only 3 seconds, it refuses a win
 * with 1612.
 */
const DUEL_TIME = 35_000;

/**
 * One place in the ladder. `rankList` is sorted by rank, so the entry for rank 46 has index 45.
 * The place of a deleted account remains, with `userId` 0 and empty `data`.
 */
interface Entry {
  rank: number;
  userId: number;
  nickname: string;
  data: string;
}
interface View {
  grade: number;
  season: number;
  /**
   * Number of the two-day round within the season, starting at 1. It is 8 once the seven rounds
   * are over.
   */
  period: number;
  /**
   * `lastRank` is the rank at the end of the previous round, and 0 in the first round of a season.
   */
  userRank: { rank: number; lastRank: number; lastGrade: number; data: string };
  rankList: Entry[];
}

let now = START;
const services = (): ReturnType<typeof createServices> =>
  createServices({ now: () => now, newAccountsPerMinute: 1000 });

class Duelist extends Player {
  /**
   * Returns the code instead of checking it, because some tests expect a refusal. A higher `day`
   * makes a stronger team.
   */
  async upload(day: number): Promise<number> {
    const looks = { nickname: `阿${this.id}`, headicon: '1', avatar_frame: '1', role_title: '0', role_skin_id: 0 };
    const body = { ...looks, data: JSON.stringify(botTeam(1, day)) };
    return (await this.call('/api/reportLineUpData', body)).code;
  }
  async get<Data>(route: string): Promise<{ code: number; data: Data }> {
    return (await this.services.handle(route, { headers: this.headers })).json();
  }
  async view(): Promise<View> {
    return (await this.get<View>('/api/getUserCompetitionDetail')).data;
  }
  /** Reports a fight. `type` is 0 for its start, 1 for its end, and 2 for a sweep. */
  report(
    type: number,
    target: number,
    target_rank: number,
    more = {},
  ): Promise<{ code: number; data: { id: number } }> {
    return this.call('/api/reportChallengeData', { id: 0, target, target_rank, type, result: 0, ...more });
  }
  /**
   * Plays a complete duel against whoever holds `rank` at the moment. The clock has to move
   * between the two reports, and the end must carry the ID that the start returned. The rank must
   * be ahead of the player by no more than five.
   */
  async fight(rank: number, result: 0 | 1): Promise<void> {
    const { userId } = (await this.view()).rankList[rank - 1];
    const { data } = await this.report(0, userId, rank);
    now += DUEL_TIME;
    expect((await this.report(1, userId, rank, { id: data.id, result })).code).toBe(0);
  }
}

let me: Duelist;
beforeEach(async () => {
  // The clock is reset before the login, because the previous test may have left it days or weeks
  // ahead.
  now = START + 1000;
  me = new Duelist(services());
  await me.logIn('the key of the first one');
});

it('a new player starts behind fifty opponents, whose strength ranges from half to one and a half times his own', async () => {
  expect((await me.get('/api/getUserCompetitionDetail')).code).toBe(1614);
  const looks = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
  expect((await me.call('/api/reportLineUpData', { ...looks, data: '{"pvpPlayerInfoList":[{}]}' })).code).toBe(1);
  expect(await me.upload(20)).toBe(0);
  const { userRank, rankList, period, grade } = await me.view();
  expect([userRank.rank, userRank.lastRank, period, grade]).toEqual([51, 0, 1, 0]);
  expect(userRank.data).toBe(JSON.stringify(botTeam(1, 20)));
  const days = rankList.map(({ data }) => JSON.parse(data).survivalDay as number);
  // The copy is essential: `sort` changes its array in place, so without it the list would be
  // compared with itself.
  expect(days).toEqual([...days].sort((a, b) => b - a));
  const [first, last] = [rankList[0], rankList[49]].map(({ data }) => strengthOf(data) / strengthOf(userRank.data));
  // The best opponent must be between 1.3 and 1.8 times as strong as the player, and the last one
  // between 0.4 and 0.6 times. The second argument prints both ratios if the check fails.
  expect([Math.abs(first - 1.55) < 0.25, Math.abs(last - 0.5) < 0.1], `${first} ${last}`).toEqual([true, true]);
  expect(new Set(rankList.map(({ nickname }) => nickname)).size).toBe(50);
});

describe('fights', () => {
  beforeEach(() => me.upload(20));

  it("give the winner his opponent's rank only once, and cost the loser only the attempt", async () => {
    const { userId } = (await me.view()).rankList[45];
    const { data } = await me.report(0, userId, 46);
    // An end with the wrong ID is refused, but leaves the duel open, so the right ID still works
    // below.
    expect((await me.report(1, userId, 46, { id: data.id + 1, result: 1 })).code).toBe(1612);
    now += DUEL_TIME;
    expect((await me.report(1, userId, 46, { id: data.id, result: 1 })).code).toBe(0);
    expect((await me.report(1, userId, 46, { id: data.id, result: 1 })).code).toBe(1612);
    expect((await me.view()).userRank.rank).toBe(46);
    await me.fight(41, 0);
    expect((await me.view()).userRank.rank).toBe(46);
    // The newest fight comes first. The array must have exactly two entries, so the refused
    // reports haven't left any trace in the log.
    expect((await me.get('/api/getChallengeReport')).data).toMatchObject([
      { userId: me.id, rank: 46, targetRank: 41 },
      { userId: me.id, rank: 51, target: userId, targetRank: 46, winner: me.id },
    ]);
  });

  it('are refused if they break a rule or exceed the limit of fifteen a day', async () => {
    await me.fight(46, 1);
    const { rankList } = await me.view();
    const at = (rank: number): number => rankList[rank - 1].userId;
    // The player is at rank 46. In order, the requests attack himself, attack somebody behind him,
    // sweep somebody ahead of him, name a rank that the target doesn't hold, reach six ranks up
    // instead of five, and send a malformed target.
    const codes = [
      await me.report(0, me.id, 46),
      await me.report(0, at(47), 47),
      await me.report(2, at(45), 45),
      await me.report(0, at(44), 43),
      await me.report(0, at(40), 40),
      await me.report(0, at(44), 44, { target: {} }),
    ].map(({ code }) => code);
    expect(codes).toEqual([25, 1615, 1616, 1617, 1617, 1]);
    // The duel at the beginning and these 14 sweeps make fifteen. The refused requests above don't
    // count, or the limit would be reached earlier.
    for (let i = 0; i < 14; i++) expect((await me.report(2, at(47), 47)).code).toBe(0);
    expect((await me.report(2, at(47), 47)).code).toBe(1611);
    now += DAY;
    const below = (await me.view()).rankList[49];
    expect((await me.report(2, below.userId, 50)).code).toBe(0);
  });

  it("can't be won in less time than a duel takes, and a repeated request doesn't start a second duel", async () => {
    const { userId } = (await me.view()).rankList[45];
    const begin = async (): Promise<number> => (await me.report(0, userId, 46)).data.id;
    const id = await begin();
    const win = async (): Promise<number> => (await me.report(1, userId, 46, { id, result: 1 })).code;
    now += 3000;
    expect([await win(), (await me.view()).userRank.rank]).toEqual([1612, 51]);
    now += DUEL_TIME;
    // The elements are evaluated from left to right. The repeated start returns the old ID, and
    // the win is then accepted, 38 seconds after the first start. The rank is read last, when the
    // win has taken effect.
    expect([await begin(), await win(), (await me.view()).userRank.rank]).toEqual([id, 0, 46]);
  });

  it('need a team, which can be uploaded ten times a day', async () => {
    // The upload in `beforeEach` was the first of the day, so nine more reach the limit of ten.
    for (let i = 0; i < 9; i++) expect(await me.upload(20)).toBe(0);
    expect(await me.upload(20)).toBe(1610);
    now += DAY;
    expect(await me.upload(20)).toBe(0);
  });

  it('are refused while another player is fighting the same rival', async () => {
    const [other, third] = await Promise.all(
      ['second', 'third'].map(async (name) => {
        const player = new Duelist(me.services);
        await player.logIn(`the key of the ${name} one`);
        await player.upload(20);
        return player;
      }),
    );
    const rank = (await other.view()).userRank.rank;
    const before = (await third.view()).userRank.rank;
    expect([rank, before].sort()).toEqual([52, 53]);
    // The two players joined concurrently, so either can have rank 52. The one with the larger
    // number is `lower`.
    const [lower, upper] = before > rank ? [third, other] : [other, third];
    await lower.report(0, me.id, 51);
    expect((await upper.report(0, me.id, 51)).code).toBe(1613);
    // `lower` never reports the end of his duel. After six minutes, his claim on the rival has
    // expired and `upper` can attack.
    now += 6 * 60_000;
    const { data } = await upper.report(0, me.id, 51);
    now += DUEL_TIME;
    await upper.report(1, me.id, 51, { id: data.id, result: 1 });
    expect((await me.view()).userRank.rank).toBe(52);
    // The log of the attacked player shows the fight from his side: his own rank comes first, and
    // the nickname is that of the attacker.
    expect((await me.get('/api/getChallengeReport')).data).toMatchObject([
      { userId: me.id, rank: 51, target: upper.id, targetRank: 52, winner: upper.id, nickname: `阿${upper.id}` },
    ]);
    await upper.fight(50, 1);
    await upper.call('/host/cancelAccount');
    // `upper` had won rank 50 before he deleted his account. The place stays empty instead of the
    // others moving up, and the next line shows that it can still be challenged and taken.
    expect((await lower.view()).rankList[49]).toMatchObject({ userId: 0, data: '' });
    await me.fight(50, 1);
  });
});

it('a successful player starts the next season in a higher grade', async () => {
  await me.upload(110);
  // Each win gains five ranks, the largest step allowed: from 51 through 46 and 41 up to 21.
  for (const rank of [46, 41, 36, 31, 26, 21]) await me.fight(rank, 1);
  now = START + 2 * DAY + 1000;
  let view = await me.view();
  expect(view.period).toBe(2);
  expect(view.userRank.lastRank).toBeGreaterThan(0);
  expect(view.rankList.some(({ nickname }) => nickname === `昔日的阿${me.id}`)).toBe(true);
  const { data: log } =
    await me.get<{ target: number; winner: number; rank: number; time: number }[]>('/api/getChallengeReport');
  expect(log.some(({ time }) => time < START + 2 * DAY && time > START + 1000)).toBe(true);

  for (const rank of [16, 11, 6].filter((one) => one < view.userRank.rank)) {
    // The new round may have changed the rank, so a target more than five places ahead is skipped.
    // `fight` would fail on it.
    if ((await me.view()).userRank.rank - rank <= 5) await me.fight(rank, 1);
  }
  // One hour before the last round ends. Even from rank 51, ten wins lead to rank 1, which fits
  // into both the hour and the fifteen fights of a day.
  now = START + 14 * DAY - 3_600_000;
  while ((view = await me.view()).userRank.rank > 5) await me.fight(view.userRank.rank - 5, 1);
  now = START + 14 * DAY + 1000;
  view = await me.view();
  expect([view.period, view.userRank.lastRank, view.season]).toEqual([8, view.userRank.rank, 40]);
  // The two days between the last round and the next season are a break, in which the server
  // refuses both fights and uploads with 1511.
  expect((await me.report(0, 1, 1)).code).toBe(1511);
  expect(await me.upload(110)).toBe(1511);

  now = START + 16 * DAY;
  await me.call('/api/reportUpgradeLevel');
  view = await me.view();
  // Only the grade has risen. The rank starts again at 51, behind fifty new opponents, and there
  // is no previous round.
  expect([view.season, view.period, view.grade, view.userRank.rank, view.userRank.lastRank]).toEqual([41, 1, 1, 51, 0]);
});

it.each([
  ['who joins on his first day', async () => void (await me.upload(1))],
  [
    'who has uploaded a strong team before',
    async () => {
      // The strong team comes first, so the two weak ones after it must not earn the player easier
      // opponents that would carry him to the top.
      await me.upload(60);
      await me.upload(1);
      await me.upload(1);
    },
  ],
])('a player %s stays in the lower half, even if he reports only wins', async (_, join) => {
  await join();
  for (let i = 0; i < 40; i++) {
    const { userRank, rankList } = await me.view();
    // Targets the places one to five ahead in turn.
    const rank = userRank.rank - 1 - (i % 5);
    const { userId } = rankList[rank - 1];
    const { data } = await me.report(0, userId, rank);
    now += DUEL_TIME;
    // The codes aren't checked, since some attempts may be refused. `data` can then be missing,
    // hence the optional ID.
    await me.report(1, userId, rank, { id: data?.id, result: 1 });
    // A fifteenth of a day between attempts keeps them close to the daily limit. The 40 attempts
    // take more than two and a half days, so they continue into the second round.
    now += DAY / 15;
  }
  expect((await me.view()).userRank.rank).toBeGreaterThan(25);
});

it('the ladder continues normally once a server clock that was ahead has been corrected', async () => {
  await me.upload(60);
  await me.fight(46, 1);
  now += 6 * DAY;
  // Reading the ladder makes the server handle the rounds up to the wrong date before the clock
  // goes back.
  await me.view();
  now -= 6 * DAY;
  expect((await me.view()).period).toBe(1);
  now += 2 * DAY;
  const { period, userRank } = await me.view();
  // The second round must begin as usual, with the player keeping the rank from the first one.
  expect([period, userRank.lastRank]).toEqual([2, userRank.rank]);
});

it.each([
  ['wins more than expected', 'stronger', 1],
  ['loses more than expected', 'weaker', 0],
] as const)('a player who %s meets %s opponents', async (_, change, result) => {
  await me.upload(60);
  const { userId } = (await me.view()).rankList[0];
  const opponentStrength = async (): Promise<number> =>
    strengthOf((await me.view()).rankList.find((one) => one.userId === userId)!.data);
  const before = await opponentStrength();
  // A winner attacks five places ahead and climbs from 51 to 1 in ten fights. A loser attacks the
  // place directly ahead and stays where he is.
  for (let i = 0; i < 10; i++) await me.fight((await me.view()).userRank.rank - 1 - 4 * result, result);
  const ratio = (await opponentStrength()) / before;
  // The ratio is inverted for the weaker case, so both cases need a change of more than 2%.
  expect(change === 'stronger' ? ratio : 1 / ratio).toBeGreaterThan(1.02);
});

it('a player who uploads a weak team first still meets strong opponents', async () => {
  await me.upload(10);
  await me.upload(80);
  const { userRank, rankList } = await me.view();
  expect(strengthOf(rankList[0].data) / strengthOf(userRank.data)).toBeGreaterThan(1.25);
});

it('players of similar strength share a group', async () => {
  // The teams of days 20 and 21 end up behind the same fifty opponents, at 51 and 52, whereas day
  // 90 opens a group of its own. `me` has no team in this test and so takes no place.
  for (const [day, rank] of [
    [20, 51],
    [21, 52],
    [90, 51],
  ]) {
    const player = new Duelist(me.services);
    await player.logIn(`the key of somebody on day ${day}`);
    await player.upload(day);
    expect((await player.view()).userRank.rank).toBe(rank);
  }
});

it('a player stored without a `level` by an older version keeps his rank until the season ends', () => {
  const rules: Rules = {
    bots: 50,
    maxSize: 55,
    maxChallengeDistance: 5,
    rounds: 7,
    roundDays: 2,
    grades: 7,
    firstDay: 20,
  };
  const record = newGroup(rules, 0, START);
  const profile = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
  new Group(record, rules, 0, START, START).join(1001, profile, JSON.stringify(botTeam(1, 30)));
  // Imitates the older format. The next line moves the player from the last seat to the first, so
  // his expected rank is 1.
  delete record.members[1001].level;
  record.seats.unshift(record.seats.pop()!);
  // On day 13, several rounds have passed but the season is still running, so the rank must have
  // survived the changes of round.
  expect(new Group(record, rules, 0, START, START + 13 * DAY).rankOf(1001)).toBe(1);
});

it("a team's strength includes everything that helps in a duel", () => {
  const team = botTeam(2, 131);
  const without = (change: (copy: typeof team) => void): number => {
    // Each change works on its own deep copy, so the reductions don't add up and `team` stays
    // complete for the comparison.
    const copy = structuredClone(team);
    change(copy);
    return strengthOf(copy);
  };
  const poorer = [
    without((copy) => (copy.zombCardUseList = [])),
    without((copy) => (copy.zombCardGetInfo = [0, 0, 0, 0])),
    without((copy) => (copy.propUseList = [])),
    without((copy) => (copy.refineInfo = [])),
    without((copy) => (copy.refineSkillInfo = [])),
    without((copy) => (copy.petList = [])),
    without((copy) => (copy.pvpPlayerInfoList[1].slug1 = 0)),
    without((copy) => (copy.pvpPlayerInfoList[1].weapon_lr = [0, 0])),
  ];
  // Comparing lists of booleans shows by its position which reduction made no difference.
  expect(poorer.map((strength) => strength < strengthOf(team))).toEqual(poorer.map(() => true));
});

it.each([0, 1, 2, 3, 4])('a player is attacked within two days (other players in the group: %i)', async (others) => {
  await me.upload(110);
  // The others have much weaker teams and never fight, so an attack on `me` has to come from the
  // server itself.
  for (let i = 0; i < others; i++) {
    const other = new Duelist(me.services);
    await other.logIn(`the key of other player ${i}`);
    await other.upload(20);
  }
  await me.fight(46, 1);
  now = START + 2 * DAY;
  const { data: log } = await me.get<{ time: number }[]>('/api/getChallengeReport');
  expect(log.filter(({ time }) => time > START + 1000)).not.toEqual([]);
});

it('every player of a round has a ghost in the next one, even if another player has deleted his account', async () => {
  const join = async (name: string): Promise<Duelist> => {
    const player = new Duelist(me.services);
    await player.logIn(`the key of the ${name} one`);
    await player.upload(20);
    return player;
  };
  await me.upload(20);
  const [leaving, staying] = [await join('second'), await join('third')];
  now = START + 2 * DAY + 1000;
  // This request starts the second round while `leaving` still has his account. He deletes it only
  // afterwards, in the middle of the round.
  await me.view();
  await leaving.call('/host/cancelAccount');
  const late = await join('fourth');
  now = START + 4 * DAY + 1000;
  const names = (await me.view()).rankList.map(({ nickname }) => nickname);
  // Ghosts come from the round just before, so `late`, who joined in the second one, has a ghost
  // in the third. The exact comparison also requires that `leaving` has none.
  const past = [me, staying, late].map(({ id }) => `昔日的阿${id}`);
  expect(names.filter((name) => name.startsWith('昔日的')).sort()).toEqual(past.sort());
});

it('newcomers have a separate ladder', async () => {
  const looks = { nickname: '新来的', headicon: 1, avatarFrame: 1, roleTitle: 0, roleSkinId: 0 };
  const body = { openid: '1', ...looks, data: JSON.stringify(botTeam(1, 10)), force: 1 };
  // Newcomers take part in only one season, so they can't join on its last day.
  now = START - 3 * DAY + 1;
  expect((await me.call('/default/QorvXrcb/reportHeroData', body)).code).toBe(1511);
  now = START + 1000;
  expect((await me.call('/default/QorvXrcb/reportHeroData', body)).code).toBe(0);
  const getLadder = async (): Promise<View & { status: number }> =>
    (await me.call<View & { status: number }>('/default/QorvXrcb/reqRank', { openid: '1' })).data;
  const { rankList, userRank, status } = await getLadder();
  expect([rankList.length, userRank.rank, status]).toEqual([100, 101, 1]);
  // Rank 91 is ten places ahead of 101, further than the five that the other ladder allows. The
  // two reports of this fight carry no ID.
  const fight = { openid: '1', target: rankList[90].userId, targetRank: 91, section: 1 };
  await me.call('/default/QorvXrcb/reportHeroFight', { ...fight, type: 0, result: 0 });
  now += DUEL_TIME;
  await me.call('/default/QorvXrcb/reportHeroFight', { ...fight, type: 1, result: 1 });
  expect((await getLadder()).userRank.rank).toBe(91);
  expect((await me.call('/default/QorvXrcb/reqFightLog', { openid: '1' })).data).toHaveLength(1);
  // On day 15, the season's fourteen days of play are over, and the status changes from 1 to 0.
  now = START + 15 * DAY;
  expect((await getLadder()).status).toBe(0);
});
