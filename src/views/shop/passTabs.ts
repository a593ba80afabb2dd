import { HEADER } from '../../ui';

/** Where the pages of the pass screen begin. */
export const TABS_BELOW_HEADER = HEADER + 84;
