import { enums, type GuideStep, type ResponseGuideStep } from '../../../configs';

const { guide, guideText, responseGuide, responseGuideText } = enums;

export interface TutorialStep {
  /** Text of the speech bubble. Without it, there is no bubble. */
  text?: string;
  /**
   * Size of the bright opening in the darkness around the target. Without it, nothing is darkened, and the player can
   * touch everything.
   */
  spotlight?: readonly [w: number, h: number];
  /** Offset of the spotlight and the finger from the target's stored position. */
  offset?: readonly [x: number, y: number];
  /** Whether the target is in the camp instead of on a screen. */
  isTargetInCamp?: boolean;
  /** Whether the finger is shown without darkening the screen. */
  isFingerOnly?: boolean;
  /** Whether a finger demonstrates how to walk. */
  showsWalking?: boolean;
  /** Where the bubble is if it has no target. It must not cover what its text refers to. */
  bubblePlace?: 'aboveRoom' | 'belowHero';
  /** Whether the bubble closes automatically, because the player reads it while playing. */
  closesByItself?: boolean;
}

/** Size of the spotlight for a building, including the sign above its roof. */
const HOUSE_SPOTLIGHT = [260, 300] as const;

/** What the overlay shows in each step of the tutorial, and for each hint during play. */
export const TUTORIAL_STEPS: Readonly<Record<GuideStep | ResponseGuideStep, TutorialStep>> = {
  [guide.game1]: { text: guideText.game1, spotlight: HOUSE_SPOTLIGHT, offset: [0, 20], isTargetInCamp: true },
  [guide.game2]: { text: guideText.game2, spotlight: [270, 116] },
  [guide.game3]: {},
  [guide.game4]: { text: guideText.game4, spotlight: [88, 88] },
  [guide.game5]: { text: guideText.game5, spotlight: [144, 136], offset: [0, -40] },
  [guide.game6]: { text: guideText.game6, spotlight: [130, 130] },
  [guide.game7]: { text: guideText.game7, spotlight: [220, 100] },
  [guide.game8]: { text: guideText.game8, spotlight: [144, 136], offset: [0, -40] },
  [guide.game9]: { text: guideText.game9, spotlight: [350, 112], offset: [0, 4] },
  [guide.game10]: { text: guideText.game9, spotlight: [320, 126] },

  [responseGuide.autoAtk]: { text: responseGuideText.autoAtk, showsWalking: true, closesByItself: true },
  [responseGuide.collect]: { text: responseGuideText.collect, bubblePlace: 'aboveRoom' },
  [responseGuide.collect2]: { text: responseGuideText.collect2, isFingerOnly: true },
  [responseGuide.addHp]: {
    text: responseGuideText.addHp1,
    spotlight: HOUSE_SPOTLIGHT,
    offset: [0, 20],
    isTargetInCamp: true,
  },
  [responseGuide.addHp2]: { text: responseGuideText.addHp2, spotlight: [250, 120] },
  [responseGuide.autoTreat]: { text: responseGuideText.autoTreat, spotlight: [330, 68], offset: [104, 0] },
  [responseGuide.getTaskReward]: { text: responseGuideText.getTaskReward, spotlight: [100, 100] },
  [responseGuide.getTaskReward2]: { text: responseGuideText.getTaskReward2, spotlight: [540, 70] },
  [responseGuide.toFollow]: { text: responseGuideText.toFollow, spotlight: [250, 120] },
  [responseGuide.toFollow2]: { text: responseGuideText.toFollow2, spotlight: [140, 140] },
  [responseGuide.night]: { text: responseGuideText.night, bubblePlace: 'belowHero', closesByItself: true },
  [responseGuide.backOff]: {
    text: responseGuideText.backOff,
    bubblePlace: 'belowHero',
    showsWalking: true,
    closesByItself: true,
  },
};
