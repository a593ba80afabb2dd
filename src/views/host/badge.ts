import type { GD } from '../../center/GD';
import { EVENTS, type EventId } from '../../center/events/table';
import type { GameTool } from '../../center/gameTool/GameTool';
import type { Node } from '../../engine';
import type { BusEvent } from '../../libs/Emitter';
import { showButtonBadge } from '../hud/top/badges';
import type { BaseView } from './baseView';

/** Defines when a button shows a badge. A badge that only one screen uses is defined in that screen and has no name. */
export interface Badge {
  isOn(gd: GD): boolean;
  /** Makes the badge less prominent. Used for possible upgrades, but not for rewards. */
  rank?: 'minor';
  /** Events that may change the badge. */
  changeEvents: readonly BusEvent[];
  /** Updates the values that `isOn` reads. Only necessary if they aren't always up to date. */
  check?(tool: GameTool): void;
}

/** Badges by name. Event badges are derived from the `EVENTS` table. */
const BADGES = {
  cardPass: {
    isOn: ({ mgr_game }) => mgr_game.isShowCardPassCheckRed,
    changeEvents: ['onUpdateCardPassCheckRed'],
    check: (tool) => tool.isHaveCardPassRed(),
  },
  battlePass: {
    isOn: ({ mgr_game }) => mgr_game.isCanGetPassCheckReward,
    changeEvents: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
  },
  materialPass: {
    isOn: ({ mgr_game }) => mgr_game.isShowMatertalPassCheckRed,
    changeEvents: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
    check: (tool) => tool.isHaveMaterialPassRed(),
  },
  cardLevels: {
    isOn: ({ mgr_game }) => mgr_game.isShowCardUpLevelRed,
    rank: 'minor',
    changeEvents: ['onUpdateCardUpLevelRed'],
    check: (tool) => tool.isHaveCardUpLevelRed(),
  },
  propPass: {
    isOn: ({ mgr_game }) => mgr_game.isShowPropPassCheckRed || mgr_game.isCanGetPropPassCheckReward,
    changeEvents: ['onUpdatePropPassCheckRed', 'onUpdateAllCanGetPropPassCheck'],
    check: (tool) => tool.isHavePropPassRed(),
  },
  /** The card that gives the player keys for prop crates once a day. */
  propCard: {
    isOn: ({ netData: { propEquityCard: card } }) => card.num > 0 && card.isCanGet,
    changeEvents: ['onUpDatePropUIRed', 'upDatePropCardBtn'],
  },
  gearMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeEquip,
    rank: 'minor',
    changeEvents: ['onUpdateCanCompose'],
  },
  chipMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeSlug,
    rank: 'minor',
    changeEvents: ['onUpdateCanComposeSlug'],
  },
  crystalMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeCrystal,
    rank: 'minor',
    changeEvents: ['onShowCrystalComposeRedPoint', 'onUpdateCrystalBuildRed_crystal'],
  },
  crystalDraw: {
    isOn: ({ netData }) => netData.crystalGacha.gachaPoint > 0,
    changeEvents: ['onShowCrystalGachaRedPoint'],
  },
  titles: { isOn: ({ mgr_game }) => mgr_game.isShowRoleTitleRed, changeEvents: ['onUpdateGetRewardInRoleTitle'] },
} satisfies Record<string, Badge>;

export type BadgeName = keyof typeof BADGES | EventId;

function find(name: BadgeName): Badge {
  if (name in BADGES) return BADGES[name as keyof typeof BADGES];
  const { badge } = EVENTS[name as EventId];
  if (!badge) return { isOn: () => false, changeEvents: [] };
  return {
    isOn: ({ gameTool }) => gameTool.hasEventBadge(name as EventId),
    changeEvents: [badge.changeEvent],
    check: (tool) => tool.checkEventBadge(name as EventId),
  };
}

/** Shows a button's badge and keeps it up to date while the screen is open. Call it in `start`. */
export function bindBadge(view: BaseView, button: Node, which: BadgeName | Badge): void {
  const { isOn, changeEvents, check, rank } = typeof which === 'string' ? find(which) : which;
  const show = (): void => showButtonBadge(button, isOn(view.gd), rank);
  check?.(view.gd.gameTool);
  for (const event of changeEvents) view.on(event, show);
  show();
}
