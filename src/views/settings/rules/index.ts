/** What help and rules pop-ups say. "# " begins a heading, "- " a point; every other line is a paragraph. */
import { giftChain, lab, passes, warnings } from './growth';
import { helpPages, scoreLadder } from './helpPages';

/** By pop-up and page. */
export const rules = {
  layer_normalRuler: helpPages,
  layer_normalTip: warnings,
  layer_activeHelp: [giftChain],
  layer_rankRuler: [scoreLadder],
  layer_instituteInfo: lab,
  ui_passCheckHelp: passes,
} as const;
