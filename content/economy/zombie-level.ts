/** Zombies gain a level with every game day: day 1 is level 1, day 672 level 672. "days_levels_lastDay" */
import { CHAPTERS } from '../curve';

const lastDay = CHAPTERS[CHAPTERS.length - 1][1];

/** The first step spends day 1 without a level, or every day would be one ahead. */
export const ZOMBIE_LEVELS = ['2_1_1', `1_1_${lastDay}`];
