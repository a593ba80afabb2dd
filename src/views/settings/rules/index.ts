/**
 * Texts of help and rules pop-ups. "# " starts a heading, and "- " starts a list item. All other lines are paragraphs.
 */
import { giftChain, lab, passes, warnings } from './growth';
import { helpPages, scoreLadder } from './helpPages';

/** Texts by pop-up and page. */
export const rules = {
  layer_normalRuler: helpPages,
  layer_normalTip: warnings,
  layer_activeHelp: [giftChain],
  layer_rankRuler: [scoreLadder],
  layer_instituteInfo: lab,
  ui_passCheckHelp: passes,
} as const;
