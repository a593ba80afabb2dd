import { HEADER } from '../../ui';

/** Distance from the screen's upper edge to the pages of the pass screen, which are below the tabs. */
export const PASS_PAGES_TOP = HEADER + 84;
