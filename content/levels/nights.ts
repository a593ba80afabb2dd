/**
 * Nights on which zombies attack the camp. The first attacks are small and last about a minute, because the hero is
 * still alone. The plan of attack changes from night to night. The last zombie carries the reward. Zombies that summon
 * others never take part, or the night would never end.
 */
import { zombieLevel } from '../curve';
import { table } from '../table';
import { seededRandom } from '../world/random';
import { mapTable } from '../world';
import { ZOMBIES } from '../zombies';
import { availableZombies, hasAttack, firstDayOf } from './spawn-sets';
import { registerSpawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface NightRow {
  /** Groups of zombies in the format "spawnArea_spawner". */
  response: string[];
}

/** Zombies attack after days 2, 5, 8 and so on of a chapter, but never after a boss. */
const nightsWithZombies = DAYS.filter(
  ({ dayOfChapter, template }) => dayOfChapter % 3 === 2 && template !== 'boss' && template !== 'rematch',
);

type Kind = 'slow' | 'plain' | 'fast' | 'ranged';
/** Zombies that arrive together. */
interface Group {
  /**
   * Index of the spawn area, counted from the one closest to the hero. The first three areas are in the north, and the
   * others in the east.
   */
  area: number;
  /** Seconds after nightfall. */
  at: number;
  /** The group's share of the night's zombies, as a fraction. */
  part: number;
  walkers: Kind;
  /** The kind and the number of zombies that lead the group. */
  ahead?: readonly [Kind, number];
}

/** A plan of attack. `size` is a factor for the number of zombies. */
interface Idea {
  size: number;
  groups: readonly Group[];
}

/** The groups arrive one after the other, so that the player can always retreat. */
const steps: Idea = {
  size: 1,
  groups: [
    { area: 0, at: 0, part: 0.33, walkers: 'slow' },
    { area: 1, at: 12, part: 0.33, walkers: 'slow', ahead: ['ranged', 1] },
    { area: 2, at: 24, part: 0.34, walkers: 'slow', ahead: ['fast', 1] },
  ],
};
/** A constant trickle of a few zombies. */
const trickle: Idea = {
  size: 1,
  groups: [
    { area: 0, at: 0, part: 0.2, walkers: 'slow' },
    { area: 2, at: 9, part: 0.2, walkers: 'plain' },
    { area: 1, at: 18, part: 0.3, walkers: 'slow' },
    { area: 3, at: 20, part: 0.3, walkers: 'plain' },
  ],
};
/**
 * The zombies from the east have farther to walk, so both groups arrive together. The player has to escape from between
 * them.
 */
const pincers: Idea = {
  size: 0.65,
  groups: [
    { area: 3, at: 0, part: 0.5, walkers: 'plain' },
    { area: 1, at: 8, part: 0.5, walkers: 'slow' },
  ],
};
/** There are few zombies, but some throw things from behind the others, so the player has to approach them. */
const throwers: Idea = {
  size: 0.75,
  groups: [
    { area: 0, at: 0, part: 0.4, walkers: 'slow', ahead: ['ranged', 1] },
    { area: 2, at: 14, part: 0.6, walkers: 'slow', ahead: ['ranged', 2] },
  ],
};
/** While the player deals with slow zombies, fast ones arrive from the other side. */
const runners: Idea = {
  size: 0.6,
  groups: [
    { area: 1, at: 0, part: 0.5, walkers: 'slow' },
    { area: 4, at: 6, part: 0.5, walkers: 'slow', ahead: ['fast', 3] },
  ],
};
/** A few zombies arrive first. After a pause, all others arrive at once. */
const storm: Idea = {
  size: 0.8,
  groups: [
    { area: 1, at: 0, part: 0.2, walkers: 'plain' },
    { area: 0, at: 20, part: 0.4, walkers: 'slow' },
    { area: 2, at: 24, part: 0.4, walkers: 'slow', ahead: ['fast', 1] },
  ],
};
/**
 * The first two nights have the same plan, so that players can learn from the first one. Later nights rotate through
 * all plans.
 */
const FIRST_NIGHTS = 2;
const TURNS = [trickle, pincers, throwers, runners, storm, steps];

/** [first day, number of zombies, level as a fraction of the day's zombie level] */
const STRENGTHS = [
  [190, 26, 1.1],
  [160, 24, 0.95],
  [130, 20, 0.65],
  [100, 18, 0.6],
  [64, 15, 0.5],
  [41, 15, 0.62],
  [25, 14, 0.6],
  [23, 15, 0.77],
  [20, 14, 0.6],
  [17, 14, 0.87],
  [14, 13, 0.92],
  [11, 16, 0.45],
  [8, 10, 0.6],
  [5, 9, 0.6],
  [1, 6, 1],
] as const;

/** The last zombie of a night, who carries a bag of loot. In the first chapter it is `GLEANER`, who carries less. */
const COLLECTOR = 60;
const GLEANER = 56;

const { allResponse, lines } = mapTable.rows.allCamp['1'];
const distanceToHero = (area: string): number =>
  Math.hypot(allResponse[area].x - lines.playerPos.x, allResponse[area].y - lines.playerPos.y);
const spawnAreas = Object.keys(allResponse).sort((a, b) => distanceToHero(a) - distanceToHero(b));

const sortedBy = (ids: number[], value: (id: number) => number): number[] =>
  [...ids].sort((a, b) => value(a) - value(b));
const withoutSpecialAttacks = (ids: number[]): number[] =>
  ids.filter((id) => !hasAttack(id, 'blast') && !hasAttack(id, 'call'));
/** Removes the newest type of zombie, unless it is the only one. New zombies are introduced during the day. */
const withoutNewest = (ids: number[]): number[] =>
  sortedBy(ids, (id) => firstDayOf.get(id) ?? 0).slice(0, Math.max(1, ids.length - 1));

/** Returns the zombies of this kind that can join the night's attack, or the fastest plain zombie if there are none. */
function zombiesOf(kind: Kind, who: ReturnType<typeof availableZombies>, isFirstChapter: boolean): number[] {
  const plain = sortedBy(withoutSpecialAttacks(who.plain), (id) => ZOMBIES[id].speed);
  if (kind === 'slow') return plain.slice(0, isFirstChapter ? 1 : Math.ceil(plain.length / 2));
  const wanted = kind === 'plain' ? plain : withoutSpecialAttacks(who[kind]);
  const known = kind === 'fast' ? withoutNewest(wanted) : wanted;
  return known.length ? known : plain.slice(-1);
}

const nights = Object.fromEntries(
  nightsWithZombies.map(({ day, chapter }, night) => {
    const random = seededRandom(day * 13);
    const who = availableZombies(day, chapter);
    const pick = (kind: Kind): number => random.pick(zombiesOf(kind, who, chapter === 1));
    const { size, groups } = night < FIRST_NIGHTS ? steps : TURNS[(night - FIRST_NIGHTS) % TURNS.length];
    const [, total, strength] = STRENGTHS.find(([first]) => day >= first)!;
    const response = groups.map(({ area, at, part, walkers, ahead }, i) => {
      const isLast = i === groups.length - 1;
      const count = Math.round(total * size * part) - Number(isLast) - (ahead?.[1] ?? 0);
      return `${spawnAreas[area]}_${registerSpawner({
        type: 1,
        ...(at && { otherDt1: at }),
        otherDt2: Math.round(zombieLevel(day) * strength),
        monWave: [
          ...(ahead ? [`${pick(ahead[0])}_${ahead[1]}`] : []),
          ...(count > 0 ? [`${pick(walkers)}_${count}`] : []),
          ...(isLast ? [`${chapter === 1 ? GLEANER : COLLECTOR}_1`] : []),
        ],
      })}`;
    });
    return [day, { response }];
  }),
);

export const nightTable = table<NightRow>('gameCfg_campMonInfo', nights, ({ response }, check, day) => {
  check.row('gameCfg_mapLoad', day);
  const sides = response.map((text) => text.split('_')[0]);
  check.assert(response.length > 1, 'has only one group, so the night could end after the first kill');
  check.length([...new Set(sides)], sides.length, 'the list of spawn areas without duplicates');
  for (const text of response) {
    const row = spawnerRow(Number(text.split('_')[1]));
    check.assert(row.type === 1, `spawner ${text} doesn't start at nightfall`);
    for (const m of row.monWave)
      check.assert(!hasAttack(parseInt(m), 'call'), `${m} summons others, so the night would never end`);
  }
});
