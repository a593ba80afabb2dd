/** The main line: a row for each day's streets and one for what is behind their doors. */
import { table, type Check } from '../table';
import { BUILDINGS, type BuildingName } from '../world/buildings';
import { seededRandom, type SeededRandom } from '../world/random';
import { CHAPTERS, type SkyName } from '../world/chapters';
import type { Season } from '../world/seasons';
import { places, rooms } from '../world';
import { ZOMBIES } from '../zombies';
import { DAY_TEMPLATES, density, waveFactor, waveLevel, waveTimes, type DayTemplate } from './day-templates';
import { availableZombies, chooseSpawnSet, hasAttack, withoutRallying, roleOf } from './spawn-sets';
import { chapterChest, dayReward } from './day-rewards';
import { spawner } from './spawners';
import { DAYS, type Day } from './story';

/** Chance in thousandths that a free point is taken, then who certainly stands where: "point_monsterId". */
export type Monsters = [chance: number, ...fixed: string[]];

/** What the levels of the main line, of hard mode and of cataclysms have in common. */
export interface LevelSetup {
  mapId: number;
  /** kind_slot_room */
  builds: string[];
  monsters: Monsters;
  /** monsterId_weight */
  monstersRate: string[];
  /** Shown in the briefing. */
  monList: number[];
}

export interface DayRow extends LevelSetup {
  partName: string;
  levelName: string;
  intro: string;
  imgId: number;
  /** strip_spawner */
  response: string[];
  dayReward: string[];
  /** The chapter's chest. */
  reward?: string[];
  /** How streets and trees look; without one as on the first day. */
  season?: Season;
  /** Light and weather, where it isn't the street's own. They change nothing but the look. */
  sky?: SkyName;
}

export interface RoomsRow {
  editId: number[];
  monsters: Monsters[];
  monstersRate: string[][];
}

const roomId = new Map<string, number>(rooms.map((r) => [r.name, r.id]));
const byId = new Map(places.map((p) => [p.id, p]));
export const mapById = (mapId: number): (typeof places)[number] => byId.get(mapId)!;

/** What stands on a map's slots: the act's house for certain, no shop twice if possible, and so many doors. */
export function chooseHouses(
  mapId: number,
  first: BuildingName | undefined,
  doors: number,
  random: SeededRandom,
): string[] {
  const slots = Object.entries(mapById(mapId).slots);
  const used = new Set<BuildingName>();
  const chosen = new Map<string, BuildingName>();
  const take = (slot: string, kind: BuildingName): void => void (chosen.set(slot, kind), used.add(kind));
  const home = first && slots.filter(([, { kinds }]) => kinds.includes(first));
  if (first && home?.length) take(home[0][0], first);
  const opens = (kind: BuildingName): boolean => 'rooms' in BUILDINGS[kind];
  for (const [slot, { kinds }] of slots) {
    if (chosen.has(slot)) continue;
    const more = [...chosen.values()].filter(opens).length < doors;
    const fresh = kinds.filter((k) => !used.has(k));
    const wanted = (fresh.length ? fresh : kinds).filter((k) => opens(k) === more);
    take(slot, random.pick(wanted.length ? wanted : fresh.length ? fresh : kinds));
  }
  // Two flats of one building may look alike, two shops of one street shouldn't.
  const seen = new Set<string>();
  return slots.map(([slot]) => {
    const house = BUILDINGS[chosen.get(slot)!];
    const behind: readonly string[] = 'rooms' in house ? house.rooms : [];
    const fresh = behind.filter((name) => !seen.has(name));
    const room = behind.length ? random.pick(fresh.length ? fresh : behind) : '';
    seen.add(room);
    return `${house.kind}_${slot}_${roomId.get(room) ?? 0}`;
  });
}

/** The chapter's boss, or the one before who isn't done yet. */
const bossOf = ({ chapter, template }: Day): number | undefined =>
  template === 'boss' ? 100 + chapter : template === 'return' ? 99 + chapter : undefined;

const ids = (texts: readonly string[], part: number): number[] => texts.map((text) => Number(text.split('_')[part]));

/** The places nearest to where the party arrives. */
const ARRIVAL = ['m2', 'm3', 'm4'];

/** Day on which streets were last walked. */
const walked = new Map<number, number>();
/**
 * Streets take turns: the chapter's own, those of the act before, and from its third day on the neighbour's whom this act
 * visits. A chapter's boss waits at home, and who is besieged knows his ground.
 */
const MAP_BY_DAY = DAYS.map(({ day, chapter, act, dayOfAct, template }) => {
  const { map, nearby } = CHAPTERS[chapter - 1];
  const left = act ? nearby[act - 1] : (CHAPTERS[chapter - 2]?.map ?? map);
  const since = (street: number): number => walked.get(street) ?? 0;
  const open =
    template === 'boss' || template === 'siege' ? [map] : [map, left, ...(dayOfAct < 2 ? [] : [nearby[act]])];
  const [next] = open.sort((a, b) => since(a) - since(b));
  walked.set(next, day);
  return next;
});

/** Up to this chapter hardly anybody strong walks among the others. */
const RARE = 4;

/** From here on the weather may be bad. */
const FAIR = 12;
/** Some days have a light of their own; on the others the sky of the act's picture comes and goes. */
function skyOf({ day, chapter, act, dayOfAct, template, newZombie, sky: named }: Day): SkyName | undefined {
  if (named) return named;
  if (day <= FAIR) return undefined;
  if (DAY_TEMPLATES[template].sky) return DAY_TEMPLATES[template].sky;
  const { sky } = CHAPTERS[chapter - 1];
  if (template === 'boss') return sky[0];
  if (template === 'eve' || template === 'siege') return sky[act + 1] === 'night' ? 'night' : 'dusk';
  // Whoever is new is met in good light.
  if (template === 'rest' || newZombie) return undefined;
  return dayOfAct % 2 ? sky[act + 1] : undefined;
}

function planDay(d: Day): { day: DayRow; rooms: RoomsRow } {
  const { day, chapter, act, template: name } = d;
  const random = seededRandom(day * 97);
  const template: DayTemplate = DAY_TEMPLATES[name];
  const { houses: pictures, name: chapterName, season } = CHAPTERS[chapter - 1];
  const sky = skyOf(d);
  const map = MAP_BY_DAY[day - 1];
  const who = name === 'crowd' ? withoutRallying(availableZombies(day, chapter)) : availableZombies(day, chapter);
  // Strong ones come one by one at first, and become common in the end.
  const mix = template.mix.elite
    ? { ...template.mix, elite: chapter < RARE ? 4 : template.mix.elite + chapter }
    : template.mix;
  const spawnSet = template.spawnSet?.map(([id, weight]) => ({ id, weight })) ?? chooseSpawnSet(mix, who, random);
  const main = spawnSet.find(({ id }) => !hasAttack(id, 'blast')) ?? spawnSet[0];

  const builds = chooseHouses(map, pictures[act], template.doors, random);
  const points = Object.keys(mapById(map).layout.allMonCre);
  const taken = Math.min(1, template.street * density(day));
  const boss = bossOf(d);
  // The first point is the widest place, far from the start; the others follow from near to far.
  const fixed: string[] = boss ? [`m1_${boss}`] : [];
  const elites = who.elite.length ? (template.elites ?? 0) : 0;
  for (let i = 0; i < elites; i++) {
    fixed.push(`${points[points.length - 1 - 4 * i]}_${d.newZombie && i === 0 ? d.newZombie : random.pick(who.elite)}`);
  }
  // A newcomer is met early and in small numbers; whoever is strong, blows up or visits from a later chapter comes alone.
  const alone =
    d.newZombie !== undefined &&
    (roleOf(d.newZombie) === 'elite' || hasAttack(d.newZombie, 'blast') || ZOMBIES[d.newZombie].chapter !== chapter);
  if (d.newZombie && !elites) for (const i of alone ? [9] : [5, 7, 10]) fixed.push(`m${i}_${d.newZombie}`);
  if (!fixed.length) fixed.push(`m6_${main.id}`);
  // Who arrives has room to look around.
  fixed.push(...ARRIVAL.map((point) => `${point}_0`));
  // Few zombies are dealt out by hand: chance would make one first day empty and the next one full.
  if (day <= 10) {
    const n = Math.round(points.length * taken);
    for (let i = fixed.length - ARRIVAL.length; i < n; i++) {
      const free = points.filter((p) => !fixed.some((text) => text.startsWith(`${p}_`)));
      fixed.push(`${free[Math.floor(((i + 0.5) * free.length) / n)]}_${random.pick(spawnSet).id}`);
    }
  }

  const wave = (n: number): string[] => {
    const grown = Math.max(2, Math.round(n * waveFactor(day)));
    const others = Math.floor(grown / 3);
    const last = spawnSet.filter(({ id }) => roleOf(id) !== 'elite' && !hasAttack(id, 'blast')).pop() ?? main;
    return last === main || !others
      ? [`${main.id}_${grown}`]
      : [`${main.id}_${grown - others}`, `${last.id}_${others}`];
  };
  // On the first quiet days nobody else comes.
  const [seconds, each] = (day > 8 || !['calm', 'rooms'].includes(name) ? template.waves : undefined) ?? [[], 0];
  const response = [
    ...(template.ambush ? [`r1_${spawner({ type: 2, monWave: wave(template.ambush) })}`] : []),
    ...waveTimes(seconds, day).map((otherDt1, i) => {
      const id = spawner({ type: 3, otherDt1, otherDt2: waveLevel(day), monWave: wave(each) });
      return `r${(i % 2) + 1}_${id}`;
    }),
  ];

  const monstersRate = spawnSet.map(({ id, weight }) => `${id}_${weight * 10}`);
  const layouts = [...new Set(ids(builds, 2))].filter((id) => id > 0);
  // Nobody throws things in a room of four metres.
  const inside = monstersRate.filter((text) => ['plain', 'fast'].includes(roleOf(parseInt(text))));
  const monsters: Monsters = [day <= 10 ? 0 : Math.round(1000 * taken), ...fixed];

  return {
    day: {
      partName: `${chapter}_${chapterName}`,
      levelName: `${d.n}_${d.name ?? ZOMBIES[boss!].name}`,
      intro: d.intro,
      imgId: (chapter - 1) * 3 + act + 1,
      mapId: map,
      builds,
      monsters,
      monstersRate,
      response,
      monList: [...new Set([...ids(fixed, 1).filter((id) => id), ...spawnSet.map(({ id }) => id)])],
      dayReward: dayReward(d),
      ...(d.isActEnd && { reward: chapterChest(d) }),
      ...(season && { season }),
      ...(sky && sky !== 'day' && { sky }),
    },
    rooms: {
      editId: layouts,
      monsters: layouts.map(() => [Math.round(1000 * template.rooms * Math.max(0.5, density(day)))]),
      monstersRate: layouts.map(() => inside),
    },
  };
}

const plans = DAYS.map(planDay);
const days = Object.fromEntries(plans.map((p, i) => [i + 1, p.day]));
const behindDoors = Object.fromEntries(plans.flatMap((p, i) => (p.rooms.editId.length ? [[i + 1, p.rooms]] : [])));

/** Most letters of a briefing, and of a name beside the chapter's. */
const LONGEST = { intro: 26, name: 7 };

function checkDay(row: DayRow, check: Check, day: number): void {
  const chapter = parseInt(row.partName);
  const before = days[day - 1];
  check.picture('async', `ui_mapIcon/img_guanq_${row.imgId}`);
  check.picture('async', `ui_mapIcon/img_zhangjie_${chapter}`);
  check.assert(day === 1 || before !== undefined, 'a day is missing before it');
  const step = before ? chapter - parseInt(before.partName) : chapter;
  check.assert(step === 1 || (step === 0 && Boolean(before)), 'chapters rise one by one');
  check.assert(
    parseInt(row.levelName) === (step ? 1 : parseInt(before!.levelName) + 1),
    'numbers run on within a chapter',
  );
  check.assert(row.intro.length > 0 && row.intro.length <= LONGEST.intro, `"${row.intro}" doesn't fit the briefing`);
  check.assert(row.levelName.split('_')[1].length <= LONGEST.name, `"${row.levelName}" is too long a name`);
  for (const text of [...row.dayReward, ...(row.reward ?? [])]) check.reward(`7_${text}`, 'gameCfg_mapLoad');
  if (step) {
    const chests = Object.values(days).filter((d) => d.reward && d.partName === row.partName);
    check.length(chests, 3, `chapter ${chapter}'s chests`);
  }
  const shown = new Set(row.monList);
  const named = [...ids(row.monsters.slice(1) as string[], 1), ...ids(row.monstersRate, 0)];
  for (const id of named) check.assert(id === 0 || shown.has(id), `brings ${id}, whom the briefing doesn't show`);
}

export const mapLoad = table<DayRow>('gameCfg_mapLoad', days, checkDay);
export const roomLoad = table<RoomsRow>('gameCfg_roomLoad', behindDoors, (row, check, day) => {
  check.row('gameCfg_mapLoad', day);
  check.length(row.monsters, row.editId.length, 'zombies by room');
  check.length(row.monstersRate, row.editId.length, 'weights by room');
});
