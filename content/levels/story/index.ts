/**
 * The name, the briefing and the type of every main-line day. Each chapter has three acts of twelve days (eight in the
 * first chapter). Each act is based on one of the chapter's three pictures.
 */
import type { SkyName } from '../../world/chapters';
import { compound } from './compound';
import { cordon } from './cordon';
import { downtown } from './downtown';
import { flood } from './flood';
import { hills } from './hills';
import { hospital } from './hospital';
import { institute } from './institute';
import { mall } from './mall';
import { nightMarket } from './night-market';
import { offices } from './offices';
import { oldStreet } from './old-street';
import { park } from './park';
import { port } from './port';
import { ringRoad } from './ring-road';
import { riverside } from './riverside';
import { school } from './school';
import { station } from './station';
import { village } from './village';
import { works } from './works';

const STORIES = [
  oldStreet,
  compound,
  school,
  hospital,
  park,
  port,
  mall,
  village,
  downtown,
  ringRoad,
  riverside,
  works,
  nightMarket,
  station,
  offices,
  flood,
  cordon,
  hills,
  institute,
];

const TEMPLATE_NAMES = [
  'easiest',
  'easy',
  'mixed',
  'fast',
  'shots',
  'crowd',
  'rooms',
  'ambush',
  'waves',
  'elites',
  'pack',
  'barrage',
  'bossEve',
  'rematch',
  'boss',
  // On these days, all zombies have a common theme.
  'elders',
  'clinic',
  'neighbours',
  'touts',
  'zoo',
  'dolls',
  'bangs',
  'umbrellas',
  'fans',
  'parents',
  'couriers',
  'whistles',
  'fires',
  'feast',
] as const;
export type DayTemplateName = (typeof TEMPLATE_NAMES)[number];

export interface Day {
  day: number;
  /** `chapter` starts at 1, `act` at 0. */
  chapter: number;
  act: number;
  /** Starts at 1. */
  dayOfChapter: number;
  /** Starts at 0. */
  dayOfAct: number;
  /** Whether this is the last day of its act. Winning it also unlocks the act's chest. */
  isActEnd: boolean;
  template: DayTemplateName;
  /** The zombie that the day introduces, either for the first time or again in its own chapter. */
  newZombie?: number;
  /** Light or weather that fits the intro. */
  sky?: SkyName;
  /** Undefined on boss and rematch days, which are named after the boss. */
  name?: string;
  intro: string;
}

/**
 * Each line describes a day in the format "template[@newZombie][~sky] name intro". Boss and rematch days have no name.
 * A blank line separates acts.
 */
function days(story: string, chapter: number): Omit<Day, 'day'>[] {
  const acts = story.trim().split(/\n\s*\n/);
  let dayOfChapter = 0;
  return acts.flatMap((act, a) => {
    const lines = act.split('\n');
    return lines.map((line, i) => {
      const [head, ...texts] = line.trim().split(/\s+/);
      const [kind, sky] = head.split('~');
      const [template, newZombie] = kind.split('@');
      const intro = texts.pop() ?? '';
      if (!TEMPLATE_NAMES.includes(template as DayTemplateName))
        throw new Error(`there is no day template "${template}": ${line}`);
      return {
        chapter,
        act: a,
        dayOfChapter: ++dayOfChapter,
        dayOfAct: i,
        isActEnd: i === lines.length - 1,
        template: template as DayTemplateName,
        ...(newZombie && { newZombie: Number(newZombie) }),
        ...(sky && { sky: sky as SkyName }),
        ...(texts.length > 0 && { name: texts.join(' ') }),
        intro,
      };
    });
  });
}

export const DAYS: readonly Day[] = STORIES.flatMap((story, i) => days(story, i + 1)).map((d, i) => ({
  day: i + 1,
  ...d,
}));
