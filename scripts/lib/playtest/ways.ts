import { enums } from '../../../src/configs';
import type { Play } from '../../../tests/harness';
import { asks } from './visibleUi';

/** What somebody may leave alone all his life. */
export type Chore = 'chips' | 'props' | 'cards' | 'crystals' | 'refining' | 'workshops' | 'lab';

/** What somebody does otherwise than the others, whatever his habit is. */
export interface Way {
  /** He strikes whoever comes near, and shoots at the others, as soon as he has fewer bullets than this. */
  strikesBelow: number;
  /** He never takes the gun. */
  isBlade: boolean;
  /** Who goes along. */
  company: 'best' | 'worst' | 'none';
  leaves: readonly Chore[];
  /** He has bought the month card. */
  hasCard: boolean;
}

const { equipChip, studyCard, upWorker } = enums.task;
const LESSONS: Partial<Record<Chore, number>> = { chips: equipChip, lab: studyCard, workshops: upWorker };
/** He leaves it alone, but for what the main task asks of everybody. */
export const leaves = (game: Play, way: Way, chore: Chore): boolean =>
  way.leaves.includes(chore) && !asks(game, LESSONS[chore] ?? 0);

/** About what a sortie takes. */
const SHORT = 300;
const PLAIN: Way = { strikesBelow: SHORT, isBlade: false, company: 'best', leaves: [], hasCard: false };
const COLLECTIONS: readonly Chore[] = ['chips', 'props', 'cards', 'crystals', 'refining'];

/** `--way NAME`; "all" uses everything. */
export const WAYS: Readonly<Record<string, Way>> = {
  all: PLAIN,
  guns: { ...PLAIN, strikesBelow: 0 },
  swap: { ...PLAIN, strikesBelow: Infinity },
  blades: { ...PLAIN, isBlade: true },
  alone: { ...PLAIN, company: 'none' },
  worst: { ...PLAIN, company: 'worst' },
  nochips: { ...PLAIN, leaves: ['chips'] },
  noprops: { ...PLAIN, leaves: ['props'] },
  nocards: { ...PLAIN, leaves: ['cards'] },
  nocrystals: { ...PLAIN, leaves: ['crystals'] },
  norefine: { ...PLAIN, leaves: ['refining'] },
  nocollections: { ...PLAIN, leaves: COLLECTIONS },
  nocamp: { ...PLAIN, leaves: ['workshops', 'lab', 'refining'] },
  card: { ...PLAIN, hasCard: true },
};
