import { enums } from '../../../src/configs';
import type { TestGame } from '../../../headless/harness';
import { isCurrentMainTask } from './visibleUi';

/** What a player can leave alone; `cards` are those of zombies. */
export type Feature = 'chips' | 'props' | 'cards' | 'crystals' | 'refining' | 'workshops' | 'lab';

/** A way to play, beside the habit. */
export interface PlayVariant {
  /** With fewer bullets than this he uses the blade on zombies that come near. */
  meleeBelowBullets: number;
  /** He takes the gun only for the main task that counts its kills. */
  meleeOnly: boolean;
  /** Who goes along; with 'none' one does while the main task asks for it. */
  companions: 'best' | 'worst' | 'none';
  skips: readonly Feature[];
  /** He has bought the month card. */
  hasMonthCard: boolean;
}

const { equipChip, studyCard, upWorker } = enums.task;
const TUTORIAL_TASKS: Partial<Record<Feature, number>> = { chips: equipChip, lab: studyCard, workshops: upWorker };
/** He doesn't use it, except when the main task asks for it. */
export const isSkipped = (game: TestGame, variant: PlayVariant, feature: Feature): boolean =>
  variant.skips.includes(feature) && !isCurrentMainTask(game, TUTORIAL_TASKS[feature] ?? 0);

/** About as many as a sortie needs. */
const FEW_BULLETS = 300;
const DEFAULT_VARIANT: PlayVariant = {
  meleeBelowBullets: FEW_BULLETS,
  meleeOnly: false,
  companions: 'best',
  skips: [],
  hasMonthCard: false,
};
const COLLECTIONS: readonly Feature[] = ['chips', 'props', 'cards', 'crystals', 'refining'];

/** By the name behind `--variant`; "all" uses every feature. */
export const VARIANTS: Readonly<Record<string, PlayVariant>> = {
  all: DEFAULT_VARIANT,
  guns: { ...DEFAULT_VARIANT, meleeBelowBullets: 0 },
  swap: { ...DEFAULT_VARIANT, meleeBelowBullets: Infinity },
  blades: { ...DEFAULT_VARIANT, meleeOnly: true },
  alone: { ...DEFAULT_VARIANT, companions: 'none' },
  worst: { ...DEFAULT_VARIANT, companions: 'worst' },
  nochips: { ...DEFAULT_VARIANT, skips: ['chips'] },
  noprops: { ...DEFAULT_VARIANT, skips: ['props'] },
  nocards: { ...DEFAULT_VARIANT, skips: ['cards'] },
  nocrystals: { ...DEFAULT_VARIANT, skips: ['crystals'] },
  norefine: { ...DEFAULT_VARIANT, skips: ['refining'] },
  nocollections: { ...DEFAULT_VARIANT, skips: COLLECTIONS },
  nocamp: { ...DEFAULT_VARIANT, skips: ['workshops', 'lab', 'refining'] },
  card: { ...DEFAULT_VARIANT, hasMonthCard: true },
};
