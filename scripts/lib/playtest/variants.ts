import { enums } from '../../../src/configs';
import type { Play } from '../../../tests/harness';
import { isCurrentMainTask } from './visibleUi';

/** What somebody may leave alone all his life. */
export type Feature = 'chips' | 'props' | 'cards' | 'crystals' | 'refining' | 'workshops' | 'lab';

/** What somebody does otherwise than the others, whatever his habit is. */
export interface PlayVariant {
  /** He strikes whoever comes near, and shoots at the others, as soon as he has fewer bullets than this. */
  meleeBelowBullets: number;
  /** He never takes the gun. */
  meleeOnly: boolean;
  /** Who goes along. */
  companions: 'best' | 'worst' | 'none';
  skips: readonly Feature[];
  /** He has bought the month card. */
  hasMonthCard: boolean;
}

const { equipChip, studyCard, upWorker } = enums.task;
const TUTORIAL_TASKS: Partial<Record<Feature, number>> = { chips: equipChip, lab: studyCard, workshops: upWorker };
/** He leaves it alone, but for what the main task asks of everybody. */
export const isSkipped = (game: Play, variant: PlayVariant, chore: Feature): boolean =>
  variant.skips.includes(chore) && !isCurrentMainTask(game, TUTORIAL_TASKS[chore] ?? 0);

/** About what a sortie takes. */
const FEW_BULLETS = 300;
const PLAIN: PlayVariant = {
  meleeBelowBullets: FEW_BULLETS,
  meleeOnly: false,
  companions: 'best',
  skips: [],
  hasMonthCard: false,
};
const COLLECTIONS: readonly Feature[] = ['chips', 'props', 'cards', 'crystals', 'refining'];

/** `--way NAME`; "all" uses everything. */
export const VARIANTS: Readonly<Record<string, PlayVariant>> = {
  all: PLAIN,
  guns: { ...PLAIN, meleeBelowBullets: 0 },
  swap: { ...PLAIN, meleeBelowBullets: Infinity },
  blades: { ...PLAIN, meleeOnly: true },
  alone: { ...PLAIN, companions: 'none' },
  worst: { ...PLAIN, companions: 'worst' },
  nochips: { ...PLAIN, skips: ['chips'] },
  noprops: { ...PLAIN, skips: ['props'] },
  nocards: { ...PLAIN, skips: ['cards'] },
  nocrystals: { ...PLAIN, skips: ['crystals'] },
  norefine: { ...PLAIN, skips: ['refining'] },
  nocollections: { ...PLAIN, skips: COLLECTIONS },
  nocamp: { ...PLAIN, skips: ['workshops', 'lab', 'refining'] },
  card: { ...PLAIN, hasMonthCard: true },
};
