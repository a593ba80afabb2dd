/** The main line. Each day has a row for its street, and another one for its rooms if any building has a door. */
import { table, type Check } from '../table';
import { BUILDINGS, type BuildingName } from '../world/buildings';
import { seededRandom, type SeededRandom } from '../world/random';
import { CHAPTERS, type SkyName } from '../world/chapters';
import type { Season } from '../world/seasons';
import { outdoorMaps, rooms } from '../world';
import { ZOMBIES } from '../zombies';
import {
  DAY_TEMPLATES,
  density,
  rushLevel,
  rushSize,
  waveFactor,
  waveLevel,
  waveTimes,
  type DayTemplate,
} from './day-templates';
import {
  availableZombies,
  chooseSpawnSet,
  hasAttack,
  runnerFactors,
  runnerOf,
  withoutWakers,
  zombieClassOf,
} from './spawn-sets';
import { actChest, dayReward } from './day-rewards';
import { registerSpawner, type SpawnerRow } from './spawners';
import { DAYS, type Day } from './story';

/**
 * Zombies that are present from the start. `chance` is the probability, in thousandths, that a spawn point has one.
 * `fixedSpawns` lists the points with a certain zombie in the format "point_monsterId". The id 0 keeps a point free.
 */
export type InitialSpawns = [chance: number, ...fixedSpawns: string[]];

/** Fields shared by levels of the main line, of hard mode and of cataclysms. */
export interface LevelSetup {
  mapId: number;
  /** Buildings in the format "pictureId_slot_roomId". A building with room 0 can't be entered. */
  builds: string[];
  monsters: InitialSpawns;
  /** Types of zombies in the format "monsterId_weight". */
  monstersRate: string[];
  /** Ids of the zombies shown in the briefing. */
  monList: number[];
  /** Light and weather, if they differ from the street's own. They don't affect the rules. */
  sky?: SkyName;
}

export interface DayRow extends LevelSetup {
  partName: string;
  levelName: string;
  intro: string;
  imgId: number;
  /** Waves and ambushes in the format "spawnArea_spawner". */
  response: string[];
  dayReward: string[];
  /** The chest of the act. Only the last day of an act has one. */
  reward?: string[];
  /** The season of streets and trees. By default, it is the season of the first day. */
  season?: Season;
}

export interface RoomsRow {
  /** Ids of the rooms that can be entered on this day. The following lists have the same order. */
  editId: number[];
  monsters: InitialSpawns[];
  monstersRate: string[][];
}

const roomId = new Map<string, number>(rooms.map((r) => [r.name, r.id]));
const byId = new Map(outdoorMaps.map((p) => [p.id, p]));
export const mapById = (mapId: number): (typeof outdoorMaps)[number] => byId.get(mapId)!;

/**
 * Chooses the buildings for a street's slots. Uses `first` if it fits, and avoids duplicates if possible. At least
 * `doors` buildings can be entered if the slots allow it.
 */
export function chooseStreetBuildings(
  mapId: number,
  first: BuildingName | undefined,
  doors: number,
  random: SeededRandom,
): string[] {
  const slots = Object.entries(mapById(mapId).slots);
  const used = new Set<BuildingName>();
  const chosen = new Map<string, BuildingName>();
  const take = (slot: string, kind: BuildingName): void => void (chosen.set(slot, kind), used.add(kind));
  const firstSlots = first && slots.filter(([, { kinds }]) => kinds.includes(first));
  if (first && firstSlots?.length) take(firstSlots[0][0], first);
  const opens = (kind: BuildingName): boolean => 'rooms' in BUILDINGS[kind];
  for (const [slot, { kinds }] of slots) {
    if (chosen.has(slot)) continue;
    const needsDoor = [...chosen.values()].filter(opens).length < doors;
    const fresh = kinds.filter((k) => !used.has(k));
    const wanted = (fresh.length ? fresh : kinds).filter((k) => opens(k) === needsDoor);
    take(slot, random.pick(wanted.length ? wanted : fresh.length ? fresh : kinds));
  }
  // Avoids duplicate rooms in a street if there are enough different ones.
  const seen = new Set<string>();
  return slots.map(([slot]) => {
    const house = BUILDINGS[chosen.get(slot)!];
    const behind: readonly string[] = 'rooms' in house ? house.rooms : [];
    const fresh = behind.filter((name) => !seen.has(name));
    const room = behind.length ? random.pick(fresh.length ? fresh : behind) : '';
    seen.add(room);
    return `${house.pictureId}_${slot}_${roomId.get(room) ?? 0}`;
  });
}

/** The boss of a "boss" or "rematch" day. A rematch is against the boss of the previous chapter. */
const bossOf = ({ chapter, template }: Day): number | undefined =>
  template === 'boss' ? 100 + chapter : template === 'rematch' ? 99 + chapter : undefined;

const ids = (texts: readonly string[], part: number): number[] => texts.map((text) => Number(text.split('_')[part]));

/** The spawn points closest to where the party arrives. */
const ARRIVAL_POINTS = ['m2', 'm3', 'm4'];

/** The last day on which each map was used. */
const lastDayOnMap = new Map<number, number>();
/**
 * The map of each day. Days alternate between the chapter's own map, the map of the previous act and, from an act's
 * third day on, the map of the current act. In the first act, the previous chapter's map replaces that of the previous
 * act. Days with a boss or many waves always use the chapter's own map.
 */
const MAP_BY_DAY = DAYS.map(({ day, chapter, act, dayOfAct, template }) => {
  const { map, nearbyMaps } = CHAPTERS[chapter - 1];
  const previous = act ? nearbyMaps[act - 1] : (CHAPTERS[chapter - 2]?.map ?? map);
  const since = (street: number): number => lastDayOnMap.get(street) ?? 0;
  const open =
    template === 'boss' || template === 'waves' ? [map] : [map, previous, ...(dayOfAct < 2 ? [] : [nearbyMaps[act]])];
  const [next] = open.sort((a, b) => since(a) - since(b));
  lastDayOnMap.set(next, day);
  return next;
});

/** Before this chapter, elites are rare. */
const ELITES_FROM_CHAPTER = 4;

/** Up to this day, the weather is fine unless the story says otherwise. */
const LAST_FAIR_DAY = 12;
/**
 * Returns the sky that the story or the template defines. Of the remaining days, every second one has the sky of its
 * act.
 */
function skyOf({ day, chapter, act, dayOfAct, template, newZombie, sky: named }: Day): SkyName | undefined {
  if (named) return named;
  if (day <= LAST_FAIR_DAY) return undefined;
  if (DAY_TEMPLATES[template].sky) return DAY_TEMPLATES[template].sky;
  const { sky } = CHAPTERS[chapter - 1];
  if (template === 'boss') return sky[0];
  if (template === 'bossEve' || template === 'waves') return sky[act + 1] === 'night' ? 'night' : 'dusk';
  // New zombies are introduced in good light, except on days with many waves.
  if (template === 'easiest' || newZombie) return undefined;
  return dayOfAct % 2 ? sky[act + 1] : undefined;
}

/**
 * Whether a type of zombie can appear in waves, which have a higher level. Shots can't be dodged like thrown objects,
 * so zombies that shoot are excluded until all players have companions.
 */
const comesInWaves = (id: number, chapter: number): boolean =>
  zombieClassOf(id) !== 'elite' && !hasAttack(id, 'blast') && (chapter > 3 || !hasAttack(id, 'shot'));

/** Factor for the size of an ambush by runners. They wait right outside the door, so a smaller group is enough. */
const RUNNERS_IN_AMBUSH = 0.5;

function planDay(d: Day): { day: DayRow; rooms: RoomsRow } {
  const { day, chapter, act, template: name } = d;
  const random = seededRandom(day * 97);
  const template: DayTemplate = DAY_TEMPLATES[name];
  const { street: streetShare, rooms: roomShare } = template;
  const { houses, name: chapterName, season } = CHAPTERS[chapter - 1];
  const sky = skyOf(d);
  const map = MAP_BY_DAY[day - 1];
  // A crowd that wakes all other zombies would be too much for any player.
  const available = name === 'crowd' ? withoutWakers(availableZombies(day, chapter)) : availableZombies(day, chapter);
  const runner = template.isRush ? runnerOf(day, chapter) : undefined;
  if (runner) available.fast = [runner];
  // Elites are rare at first and become common in later chapters.
  const mix = template.mix.elite
    ? { ...template.mix, elite: chapter < ELITES_FROM_CHAPTER ? 4 : template.mix.elite + chapter }
    : template.mix;
  const spawnSet =
    template.themeZombies?.map(([id, weight]) => ({ id, weight })) ?? chooseSpawnSet(mix, available, random);
  const main = spawnSet.find(({ id }) => !hasAttack(id, 'blast')) ?? spawnSet[0];

  const builds = chooseStreetBuildings(map, houses[act], template.doors, random);
  const points = Object.keys(mapById(map).layout.allMonCre);
  const occupiedPart = Math.min(1, streetShare * density(day));
  const boss = bossOf(d);
  // Point m1 has the most space and is far from the start. The others are ordered from near to far.
  const fixedSpawns: string[] = boss ? [`m1_${boss}`] : [];
  const elites = available.elite.length ? (template.elites ?? 0) : 0;
  for (let i = 0; i < elites; i++) {
    fixedSpawns.push(
      `${points[points.length - 1 - 4 * i]}_${d.newZombie && i === 0 ? d.newZombie : random.pick(available.elite)}`,
    );
  }
  // The zombie that the day introduces leads the elites, or waits at a nearby point. It is alone if it is an elite,
  // explodes or belongs to another chapter. Otherwise there are three of its type. More may appear at random points.
  const isAlone =
    d.newZombie !== undefined &&
    (zombieClassOf(d.newZombie) === 'elite' ||
      hasAttack(d.newZombie, 'blast') ||
      ZOMBIES[d.newZombie].chapter !== chapter);
  if (d.newZombie && !elites) for (const i of isAlone ? [9] : [5, 7, 10]) fixedSpawns.push(`m${i}_${d.newZombie}`);
  if (!fixedSpawns.length) fixedSpawns.push(`m6_${main.id}`);
  // The arrival points stay free.
  fixedSpawns.push(...ARRIVAL_POINTS.map((point) => `${point}_0`));
  // On the first days, all zombies have fixed points. There are so few of them that random placement could leave one
  // day empty and fill the next one.
  if (day <= 10) {
    const n = Math.round(points.length * occupiedPart);
    for (let i = fixedSpawns.length - ARRIVAL_POINTS.length; i < n; i++) {
      const free = points.filter((p) => !fixedSpawns.some((text) => text.startsWith(`${p}_`)));
      fixedSpawns.push(`${free[Math.floor(((i + 0.5) * free.length) / n)]}_${random.pick(spawnSet).id}`);
    }
  }

  const rush = runner && runnerFactors(runner);
  const waveOf = (n: number): string[] => {
    const size = Math.round(n * waveFactor(day) * (rush ? rushSize(day) * rush.count : 1));
    const total = Math.max(2, size);
    const others = Math.floor(total / 3);
    const last = spawnSet.filter(({ id }) => comesInWaves(id, chapter)).pop() ?? main;
    // On the first chapter's day with three waves, each wave has only one runner, because two at a time would be too
    // many.
    if (runner) return [`${runner}_${Math.max(1, size - others)}`, `${main.id}_${Math.max(1, others)}`];
    return last === main || !others
      ? [`${main.id}_${total}`]
      : [`${main.id}_${total - others}`, `${last.id}_${others}`];
  };
  const levelOfRush = rush && Math.round(rushLevel(day) * rush.level);
  const isPincer = rush && template.isPincer && chapter > 1;
  /** Adds a spawner at one end of the street. In a pincer attack, adds one with half of the zombies at each end. */
  const attack = (area: string, n: number, row: Omit<SpawnerRow, 'monWave'>): string[] =>
    isPincer
      ? ['r1', 'r2'].map((end) => `${end}_${registerSpawner({ ...row, monWave: waveOf(n / 2) })}`)
      : [`${area}_${registerSpawner({ ...row, monWave: waveOf(n) })}`];
  // Until day 8, quiet days have no waves.
  const [seconds, each] = (day > 8 || !['easy', 'rooms'].includes(name) ? template.waves : undefined) ?? [[], 0];
  const response = [
    ...(template.ambush
      ? attack('r1', template.ambush * (runner ? RUNNERS_IN_AMBUSH : 1), { type: 2, otherDt2: levelOfRush })
      : []),
    ...waveTimes(seconds, day).flatMap((otherDt1, i) =>
      attack(`r${(i % 2) + 1}`, each, { type: 3, otherDt1, otherDt2: levelOfRush ?? waveLevel(day) }),
    ),
  ];

  const monstersRate = spawnSet.map(({ id, weight }) => `${id}_${weight * 10}`);
  const layouts = [...new Set(ids(builds, 2))].filter((id) => id > 0);
  // Rooms are too small for ranged attacks and elites.
  const inside = monstersRate.filter((text) => ['plain', 'fast'].includes(zombieClassOf(parseInt(text))));
  const monsters: InitialSpawns = [day <= 10 ? 0 : Math.round(1000 * occupiedPart), ...fixedSpawns];

  return {
    day: {
      partName: `${chapter}_${chapterName}`,
      levelName: `${d.dayOfChapter}_${d.name ?? ZOMBIES[boss!].name}`,
      intro: d.intro,
      imgId: (chapter - 1) * 3 + act + 1,
      mapId: map,
      builds,
      monsters,
      monstersRate,
      response,
      monList: [...new Set([...ids(fixedSpawns, 1).filter((id) => id), ...spawnSet.map(({ id }) => id)])],
      dayReward: dayReward(d),
      ...(d.isActEnd && { reward: actChest(d) }),
      ...(season && { season }),
      ...(sky && sky !== 'day' && { sky }),
    },
    rooms: {
      editId: layouts,
      monsters: layouts.map(() => [Math.round(1000 * roomShare * Math.max(0.5, density(day)))]),
      monstersRate: layouts.map(() => inside),
    },
  };
}

const plans = DAYS.map(planDay);
const days = Object.fromEntries(plans.map((p, i) => [i + 1, p.day]));
const behindDoors = Object.fromEntries(plans.flatMap((p, i) => (p.rooms.editId.length ? [[i + 1, p.rooms]] : [])));

/** Maximum number of characters in the text of the briefing, and in the name of a day. */
const MAX_LETTERS = { intro: 26, name: 7 };

function checkDay(row: DayRow, check: Check, day: number): void {
  const chapter = parseInt(row.partName);
  const before = days[day - 1];
  check.picture('async', `ui_mapIcon/img_guanq_${row.imgId}`);
  check.picture('async', `ui_mapIcon/img_zhangjie_${chapter}`);
  check.assert(day === 1 || before !== undefined, 'the previous day is missing');
  const step = before ? chapter - parseInt(before.partName) : chapter;
  check.assert(step === 1 || (step === 0 && Boolean(before)), 'a chapter is missing');
  check.assert(
    parseInt(row.levelName) === (step ? 1 : parseInt(before!.levelName) + 1),
    'the days of a chapter must be numbered in order',
  );
  check.assert(
    row.intro.length > 0 && row.intro.length <= MAX_LETTERS.intro,
    `the briefing "${row.intro}" is empty or too long`,
  );
  check.assert(row.levelName.split('_')[1].length <= MAX_LETTERS.name, `the name "${row.levelName}" is too long`);
  for (const text of [...row.dayReward, ...(row.reward ?? [])]) check.reward(`7_${text}`, 'gameCfg_mapLoad');
  if (step) {
    const chests = Object.values(days).filter((d) => d.reward && d.partName === row.partName);
    check.length(chests, 3, `chapter ${chapter}'s chests`);
  }
  const shown = new Set(row.monList);
  const named = [...ids(row.monsters.slice(1) as string[], 1), ...ids(row.monstersRate, 0)];
  for (const id of named) check.assert(id === 0 || shown.has(id), `has zombie ${id}, which the briefing doesn't show`);
}

export const dayTable = table<DayRow>('gameCfg_mapLoad', days, checkDay);
export const dayRoomsTable = table<RoomsRow>('gameCfg_roomLoad', behindDoors, (row, check, day) => {
  check.row('gameCfg_mapLoad', day);
  check.length(row.monsters, row.editId.length, 'zombies by room');
  check.length(row.monstersRate, row.editId.length, 'weights by room');
});
