import { enums } from '../../../src/configs';
import type { TestGame } from '../../../headless/harness';
import { isCurrentMainTask } from './visibleUi';

/** Features that a player can ignore. `cards` means the zombie cards. */
export type Feature = 'chips' | 'props' | 'cards' | 'crystals' | 'refining' | 'workshops' | 'lab';

/** Which features, weapons and companions a simulated player uses. How well he plays depends on his `Habit`. */
export interface PlayVariant {
  /** With fewer bullets than this, the player uses the blade against zombies that come close. */
  meleeBelowBullets: number;
  /** Whether the player only uses the blade. He still uses the gun while the main task requires kills. */
  meleeOnly: boolean;
  /** Which companions the player chooses. With 'none', he still takes one while the main task requires it. */
  companions: 'best' | 'worst' | 'none';
  skips: readonly Feature[];
  /** Whether the player has bought the 30-day card. */
  hasMonthCard: boolean;
  /** Seconds for which the player takes his thumbs off the screen in the middle of a fight. */
  pauseInFight: number;
}

const { equipChip, studyCard, upWorker } = enums.task;
const TUTORIAL_TASKS: Partial<Record<Feature, number>> = { chips: equipChip, lab: studyCard, workshops: upWorker };
/** Whether the player ignores this feature. He still uses it while the main task requires it. */
export const isSkipped = (game: TestGame, variant: PlayVariant, feature: Feature): boolean =>
  variant.skips.includes(feature) && !isCurrentMainTask(game, TUTORIAL_TASKS[feature] ?? 0);

/** Roughly the number of bullets needed for a sortie. */
const FEW_BULLETS = 300;
const DEFAULT_VARIANT: PlayVariant = {
  meleeBelowBullets: FEW_BULLETS,
  meleeOnly: false,
  companions: 'best',
  skips: [],
  hasMonthCard: false,
  pauseInFight: 0,
};
const COLLECTIONS: readonly Feature[] = ['chips', 'props', 'cards', 'crystals', 'refining'];

/** The variants by name, for the option `--variant`. "all" uses every feature. */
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
  distracted: { ...DEFAULT_VARIANT, pauseInFight: 5 },
  card: { ...DEFAULT_VARIANT, hasMonthCard: true },
};
