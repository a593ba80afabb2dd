import type { GD } from '../../center/GD';
import { EVENTS, type EventId } from '../../center/events/table';
import type { GameTool } from '../../center/gameTool/GameTool';
import type { Node } from '../../engine';
import type { BusEvent } from '../../libs/Emitter';
import { setBadge } from '../hud/top/badges';
import type { BaseView } from './baseView';

/** What lights a badge. One that only its own screen knows is handed over as it is. */
export interface Badge {
  isOn(gd: GD): boolean;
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
    isOn: ({ mgr_game }) => mgr_game.isShowCardPassCheckRed,
    changed: ['onUpdateCardPassCheckRed'],
    check: (tool) => tool.isHaveCardPassRed(),
  },
  battlePass: {
    isOn: ({ mgr_game }) => mgr_game.isCanGetPassCheckReward,
    changed: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
  },
  materialPass: {
    isOn: ({ mgr_game }) => mgr_game.isShowMatertalPassCheckRed,
    changed: ['onUpdateAllCanGetPassCheckReward', 'upDatePassCheckRed'],
    check: (tool) => tool.isHaveMaterialPassRed(),
  },
  cardLevels: {
    isOn: ({ mgr_game }) => mgr_game.isShowCardUpLevelRed,
    canWait: true,
    changed: ['onUpdateCardUpLevelRed'],
    check: (tool) => tool.isHaveCardUpLevelRed(),
  },
  propPass: {
    isOn: ({ mgr_game }) => mgr_game.isShowPropPassCheckRed || mgr_game.isCanGetPropPassCheckReward,
    changed: ['onUpdatePropPassCheckRed', 'onUpdateAllCanGetPropPassCheck'],
    check: (tool) => tool.isHavePropPassRed(),
  },
  propCard: {
    isOn: ({ netData: { propEquityCard: card } }) => card.num > 0 && card.isCanGet,
    changed: ['onUpDatePropUIRed', 'upDatePropCardBtn'],
  },
  gearMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeEquip,
    canWait: true,
    changed: ['onUpdateCanCompose'],
  },
  chipMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeSlug,
    canWait: true,
    changed: ['onUpdateCanComposeSlug'],
  },
  crystalMerge: {
    isOn: ({ mgr_game }) => mgr_game.isHaveComposeCrystal,
    canWait: true,
    changed: ['onShowCrystalComposeRedPoint', 'onUpdateCrystalBuildRed_crystal'],
  },
  crystalDraw: {
    isOn: ({ netData }) => netData.crystalGacha.gachaPoint > 0,
    changed: ['onShowCrystalGachaRedPoint'],
  },
  titles: { isOn: ({ mgr_game }) => mgr_game.isShowRoleTitleRed, changed: ['onUpdateGetRewardInRoleTitle'] },
} satisfies Record<string, Badge>;

export type BadgeName = keyof typeof BADGES | EventId;

function find(name: BadgeName): Badge {
  if (name in BADGES) return BADGES[name as keyof typeof BADGES];
  const { badge } = EVENTS[name as EventId];
  if (!badge) return { isOn: () => false, changed: [] };
  return {
    isOn: ({ gameTool }) => gameTool.hasEventBadge(name as EventId),
    changed: [badge.changed],
    check: (tool) => tool.checkEventBadge(name as EventId),
  };
}

/** The badge of a button: right from now on, for as long as its screen is open. Call it in `start`. */
export function bindBadge(view: BaseView, button: Node, which: BadgeName | Badge): void {
  const { isOn, changed, check, canWait } = typeof which === 'string' ? find(which) : which;
  const show = (): void => setBadge(button, isOn(view.gd), canWait);
  check?.(view.gd.gameTool);
  for (const event of changed) view.on(event, show);
  show();
}
