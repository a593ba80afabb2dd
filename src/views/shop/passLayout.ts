import { HEADER } from '../../ui';

/** Upper edge of the pages of the pass screen, below its tabs. */
export const PASS_PAGES_TOP = HEADER + 84;
