import type { GD } from '../../center/GD';
import { EVENTS, type EventId } from '../../center/events/table';
import type { GameTool } from '../../center/gameTool/GameTool';
import type { Node } from '../../engine';
import type { BusEvent } from '../../libs/Emitter';
import { light } from '../hud/top/dots';
import type { BaseView } from './baseView';

/** What lights a dot. One that only its own screen knows is handed over as it is. */
export interface Badge {
  isLit(gd: GD): boolean;
  /** Something could be improved; nothing is free to take. */
  canWait?: boolean;
  /** Any of them says that it may have changed. */
  changed: readonly BusEvent[];
  /** Finds out anew, for what nobody has looked at since the last change. */
  check?(tool: GameTool): void;
}

/** What can wait for the player, by name. The events of the `EVENTS` table come on their own. */
const BADGES = {
  cardPass: {
    isLit: ({ mgr_game }) => mgr_game.isShowCardPassCheckRed,
    changed: ['onUpdateCardPassCheckRed'],
    check: (tool) => tool.isHaveCardPassRed(),
  },
  battlePass: {
    isLit: ({ mgr_game }) => mgr_game.isCanGetPassCheckReward,
    changed: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
  },
  materialPass: {
    isLit: ({ mgr_game }) => mgr_game.isShowMatertalPassCheckRed,
    changed: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
    check: (tool) => tool.isHaveMaterialPassRed(),
  },
  cardLevels: {
    isLit: ({ mgr_game }) => mgr_game.isShowCardUpLevelRed,
    canWait: true,
    changed: ['onUpdateCardUpLevelRed'],
    check: (tool) => tool.isHaveCardUpLevelRed(),
  },
  propPass: {
    isLit: ({ mgr_game }) => mgr_game.isShowPropPassCheckRed || mgr_game.isCanGetPropPassCheckReward,
    changed: ['onUpdatePropPassCheckRed', 'onUpdateAllCanGetPropPassCheck'],
    check: (tool) => tool.isHavePropPassRed(),
  },
  propCard: {
    isLit: ({ netData: { propEquityCard: card } }) => card.num > 0 && card.isCanGet,
    changed: ['onUpDatePropUIRed', 'upDatePropCardBtn'],
  },
  gearMerge: {
    isLit: ({ mgr_game }) => mgr_game.isHaveComposeEquip,
    canWait: true,
    changed: ['onUpdateCanCompose'],
  },
  chipMerge: {
    isLit: ({ mgr_game }) => mgr_game.isHaveComposeSlug,
    canWait: true,
    changed: ['onUpdateCanComposeSlug'],
  },
  crystalMerge: {
    isLit: ({ mgr_game }) => mgr_game.isHaveComposeCrystal,
    canWait: true,
    changed: ['onShowCrystalComposeRedPoint', 'onUpdateCrystalBuildRed_crystal'],
  },
  crystalDraw: {
    isLit: ({ netData }) => netData.crystalGacha.gachaPoint > 0,
    changed: ['onShowCrystalGachaRedPoint'],
  },
  titles: { isLit: ({ mgr_game }) => mgr_game.isShowRoleTitleRed, changed: ['onUpdateGetRewardInRoleTitle'] },
} satisfies Record<string, Badge>;

export type BadgeName = keyof typeof BADGES | EventId;

function find(name: BadgeName): Badge {
  if (name in BADGES) return BADGES[name as keyof typeof BADGES];
  const { dot } = EVENTS[name as EventId];
  if (!dot) return { isLit: () => false, changed: [] };
  return {
    isLit: ({ gameTool }) => gameTool.isEventLit(name as EventId),
    changed: [dot.changed],
    check: (tool) => tool.checkEventDot(name as EventId),
  };
}

/** The red dot of a button: right from now on, for as long as its screen is open. Call it in `start`. */
export function badge(view: BaseView, button: Node, which: BadgeName | Badge): void {
  const { isLit, changed, check, canWait } = typeof which === 'string' ? find(which) : which;
  const show = (): void => light(button, isLit(view.gd), canWait);
  check?.(view.gd.gameTool);
  for (const event of changed) view.on(event, show);
  show();
}
