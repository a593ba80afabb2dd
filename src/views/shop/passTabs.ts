import { HEADER } from '../../ui';

/** Where the pages of the pass screen begin. */
export const PASS_PAGES_TOP = HEADER + 84;
