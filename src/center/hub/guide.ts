/*
 * Keeps two lists of finished steps in `netData`, one for the main tutorial and one for response
 * guides, and clears `isNewGuide` once the main one has ended.
 */
import { enums, type GuideStep, type ResponseGuideStep } from '../../configs';
import { hubMixin } from './mixin';

const STEPS: GuideStep[] = Object.values(enums.guide);
const LAST = enums.guide.game10;

/** The tutorial steps that the player has done. */
export const guide = hubMixin({
  doneGuide(step: GuideStep): void {
    const { guides } = this.netData;
    if (!guides.includes(step)) {
      guides.push(step);
      this.emit('onGuideDone', step);
      this.sendNetData();
    }
    // Outside the duplicate check, so repeating the last step still clears the flag.
    if (step === LAST) this.isNewGuide = false;
  },

  doneAllGuide(): void {
    const { guides } = this.netData;
    // The filter finishes before the push, so steps already in the list aren't added twice.
    guides.push(...STEPS.filter((step) => !guides.includes(step)));
    this.isNewGuide = false;
    // Listeners get a single event, however many steps were added.
    this.emit('onGuideDone', LAST);
    this.sendNetData();
  },

  /** The last step ends the tutorial, even if the player has skipped other steps. */
  isDoneAllGuide(): boolean {
    // This query also changes state: it clears a flag that disagrees with the list.
    if (this.netData.guides.includes(LAST)) this.isNewGuide = false;
    return !this.isNewGuide;
  },

  doneResponseGuide(step: ResponseGuideStep): void {
    const { responseGuides } = this.netData;
    if (responseGuides.includes(step)) return;
    responseGuides.push(step);
    this.emit('onResponseGuideDone', step);
    this.sendNetData();
  },

  isDoneResponseGuide(step: ResponseGuideStep): boolean {
    return this.netData.responseGuides.includes(step);
  },
});
