/**
 * What every day of the main line is called, what its briefing says and what kind of day it is. Twelve days make an act
 * (eight in the first chapter), three acts a chapter; each act plays around one of the chapter's three pictures.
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
  // Everybody who comes has something in common.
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
  /** From 1; the act from 0. */
  chapter: number;
  act: number;
  /** From 1. */
  dayOfChapter: number;
  /** From 0. */
  dayOfAct: number;
  /** Last day of its act: it holds the chest. */
  isActEnd: boolean;
  template: DayTemplateName;
  /** The zombie that the day presents: a new one, or one that has visited before and is now in his own chapter. */
  newZombie?: number;
  /** The weather that its intro speaks of. */
  sky?: SkyName;
  /** Days with a boss have none: they are called after him. */
  name?: string;
  intro: string;
}

/**
 * A line reads "template[@zombie that it presents][~sky in place of the usual one] name intro", without a name on days
 * with a boss; acts are a blank line apart.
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
        throw new Error(`"${template}" is no kind of day: ${line}`);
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
