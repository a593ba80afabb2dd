import { CHALLENGE_NUMBERS, CHALLENGES } from './challenges';
import { enums, type GameMode } from './enums';

const mode = enums.gameMode;

/** Modes whose rules are alike. */
export const modeGroups: Readonly<Record<'exploration' | 'challenges' | 'endless' | 'trials', readonly GameMode[]>> = {
  /** Streets and houses to search, and a way home. */
  exploration: [mode.normal, mode.hard, mode.cataclysm],
  challenges: CHALLENGE_NUMBERS.map((number) => CHALLENGES[number].mode),
  endless: [mode.endLessDef, mode.endLessDef2, mode.endLessDef3, mode.endLessDef4],
  /** A boss who is struck for points. */
  trials: [mode.bossTest, mode.newYearBossTest],
};
