import { CHALLENGE_NUMBERS, CHALLENGES } from './challenges';
import { enums, type GameMode } from './enums';

const mode = enums.gameMode;

/** Groups of modes with similar rules. */
export const modeGroups: Readonly<Record<'exploration' | 'challenges' | 'endless' | 'trials', readonly GameMode[]>> = {
  /** The player searches streets and houses, and must reach an exit. */
  exploration: [mode.normal, mode.hard, mode.cataclysm],
  challenges: CHALLENGE_NUMBERS.map((number) => CHALLENGES[number].mode),
  endless: [mode.endLessDef, mode.endLessDef2, mode.endLessDef3, mode.endLessDef4],
  /** The player gets points for damage to a boss. */
  trials: [mode.bossTest, mode.newYearBossTest],
};
