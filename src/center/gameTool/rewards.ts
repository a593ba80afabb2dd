import { defines, enums, otherRow, type EnumValue, type TopValueType } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import type { CelebrationReward } from '../record';
import { pickByWeight, weightOf } from './random';
import { GOLD_PACKS } from './formulas';
import { toolMixin } from './mixin';

const kind = enums.commonType;
const item = enums.topValueType;
/** Tickets that are exchanged for one of the rewards in that row of the table. */
const TICKET_ROWS: Readonly<Record<number, typeof otherRow.exchangeTicket | typeof otherRow.celebrationTicket>> = {
  [item.exchangeTicket]: otherRow.exchangeTicket,
  [item.exChangeTicketCelebration]: otherRow.celebrationTicket,
};

/** A reward as tables write it: "7_5_100" are 100 gems. */
export function parseReward(text: string): CommonGetDt {
  const [cType, cId, cNum] = text.split('_').map(Number);
  return { cType, cId, cNum };
}

/** A reward of the celebration's board, with its weight at the end: "7_5_100_20". */
export function parseCelebrationReward(text: string): CelebrationReward {
  const [type, id, num, sort] = text.split('_').map(Number);
  return { type, id, num, sort };
}

/** For texts of items only: "5_100" are 100 gems. */
export const parseItem = (text: string): CommonGetDt => parseReward(`${kind.item}_${text}`);

/** Draws one of several rewards, whose texts end with their weights. */
export const drawReward = (pool: readonly string[]): CommonGetDt => parseReward(pool[pickByWeight(pool.map(weightOf))]);

interface GrantOptions {
  /** Source of the reward, for the statistics. */
  source?: number;
  /** It can't be claimed later: the player can't close a chooser without choosing. */
  cannotCloseChooser?: boolean;
  /** Checked again after the player has chosen: false when it was claimed meanwhile, and then nothing is credited. */
  isClaimable?: () => boolean;
}

/** Credits a reward to the save and returns what was received. */
type Credit = (gd: GD, reward: CommonGetDt, source: number) => CommonGetDt[];

type Adder = 'addWeapon' | 'addArmor' | 'addBelt' | 'addHelmet' | 'addOrnaments' | 'addSlug';

const creditPieces =
  (add: Adder): Credit =>
  (gd, reward) => {
    for (let i = 0; i < reward.cNum; i++) gd[add](reward.cId);
    return [reward];
  };

/** A hero whom the player owns already turns into shards. */
function creditHero(gd: GD, hero: number): CommonGetDt {
  if (!gd.gameTool.isHaveRoleInMyself(hero)) {
    gd.addFriend(hero);
    return { cType: kind.role, cId: hero, cNum: 1 };
  }
  const cNum = defines.roleGachaNum[gd.mgr_table.getT_roleConfig()[hero].quality - 1];
  gd.addRoleSuiPianBag(hero, cNum);
  return { cType: kind.roleSP, cId: hero, cNum };
}

/** Skins and pets can be owned only once. */
const isOwned = (gd: GD, { cType, cId }: CommonGetDt): boolean =>
  (cType === kind.roleSkin && gd.netData.roleSkinBag.includes(cId)) ||
  (cType === kind.pet && gd.gameTool.isHavePetInMyself(cId));

const creditByKind: Record<number, Credit> = {
  [kind.meleeW]: creditPieces('addWeapon'),
  [kind.lrW]: creditPieces('addWeapon'),
  [kind.armor]: creditPieces('addArmor'),
  [kind.belt]: creditPieces('addBelt'),
  [kind.helmet]: creditPieces('addHelmet'),
  [kind.ornament]: creditPieces('addOrnaments'),
  [kind.slug]: creditPieces('addSlug'),
  [kind.item]: creditItem,
  [kind.role]: (gd, { cId, cNum }) => Array.from({ length: cNum }, () => creditHero(gd, cId)),
  [kind.roleSP]: (gd, reward) => {
    gd.addRoleSuiPianBag(reward.cId, reward.cNum);
    return [reward];
  },
  [kind.roleSkin]: (gd, reward) => {
    gd.addRoleSkin(reward.cId);
    return [reward];
  },
  [kind.pet]: (gd, reward) => {
    gd.addPet(reward.cId);
    return [reward];
  },
  [kind.roleTitle]: (gd, reward) => {
    gd.addRoleTitle(reward.cId);
    return [reward];
  },
  [kind.zombCard]: (gd, reward) => {
    if (gd.netData.zombCardBag[reward.cId]) {
      const cNum = defines.zombCardSPForm[gd.mgr_table.getT_cardConfig()[reward.cId].quality];
      return creditByKind[kind.zombCardSP](gd, { cType: kind.zombCardSP, cId: reward.cId, cNum }, 0);
    }
    gd.addZombCardToBag(reward.cId);
    return [reward];
  },
  [kind.zombCardSP]: (gd, reward) => {
    gd.addZombCardSPToBag(reward.cId, reward.cNum);
    return [reward];
  },
  [kind.prop]: (gd, reward) => {
    if (gd.netData.propBag[reward.cId]) {
      const cNum = defines.propGetSP[gd.mgr_table.getT_propInfoConfig()[reward.cId].quality - 1];
      return creditByKind[kind.propSP](gd, { cType: kind.propSP, cId: reward.cId, cNum }, 0);
    }
    gd.addProp(reward.cId);
    return [reward];
  },
  [kind.propSP]: (gd, reward) => {
    gd.addPropSP(reward.cId, reward.cNum);
    return [reward];
  },
  [kind.headFrame]: (gd, reward) => {
    gd.addPlayerHeadFrameId(reward.cId);
    return [reward];
  },
};

/** Opens boxes; adds everything else to its balance. */
function creditItem(gd: GD, reward: CommonGetDt, source: number): CommonGetDt[] {
  const tool = gd.gameTool;
  const { cId, cNum } = reward;
  const chips = (ids: number[]): CommonGetDt[] =>
    ids.flatMap((id) => creditByKind[kind.slug](gd, { cType: kind.slug, cId: id, cNum: 1 }, source));

  switch (cId) {
    case item.rSuiPianBox:
      // All shards are for one hero; the player sees the box.
      gd.addRoleSuiPianBag(tool.getRoleSuiPianByBox(cId), cNum);
      return [reward];
    case item.rSuiPianBox_gold: {
      const shards: Record<number, number> = {};
      for (let i = 0; i < cNum; i++) {
        const hero = tool.getRoleSuiPianInQuality(2);
        shards[hero] = (shards[hero] ?? 0) + 1;
      }
      const found = Object.entries(shards).map(([hero, n]) => ({ cType: kind.roleSP, cId: +hero, cNum: n }));
      return found.flatMap((one) => creditByKind[kind.roleSP](gd, one, source));
    }
    case item.randomSlug:
      return chips(tool.getSlupByEndLess(cId, cNum));
    case item.randomPurpleSlug:
    case item.randomSlug_white:
    case item.randomSlug_green:
    case item.randomSlug_blue:
      return chips(tool.getRanSlugByNum(cId, cNum));
  }
  const gear = tool.getWeaponByType(cId, cNum);
  if (gear.length) return tool.getEquipByEquipList(gear);
  if (tool.isChoice(reward)) {
    // The player has to choose himself.
    tool.getCommonReward(reward, undefined, undefined, { source, cannotCloseChooser: true });
    return [];
  }
  const { curDay } = gd.mgr_game;
  const n = GOLD_PACKS.includes(cId) ? cNum * tool.getGoldPackNumByDay(curDay) : cNum;
  gd.addTopValue(n, cId as TopValueType, source);
  return [{ ...reward, cNum: n }];
}

const GEAR_CODES: Record<string, number> = { a: kind.armor, b: kind.belt, h: kind.helmet, o: kind.ornament };

/** Crediting and showing rewards. Recruits and plain resources, such as a day's pay, are credited without it. */
export const rewards = toolMixin({
  /**
   * Credits rewards and shows them: `getCommonReward(rewards, () => markClaimed(), () => enableButton())`. Boxes with a
   * choice and tickets let the player choose first. `onGranted` runs in the call that credits, so that a claim or a
   * price is saved together with its reward. It doesn't run when the player closes a chooser, nor when he owns
   * everything already. `done` always runs once, when all pop-ups are closed.
   */
  getCommonReward(
    rewards: CommonGetDt | readonly CommonGetDt[],
    onGranted?: (isGot: true) => void,
    done?: () => void,
    { source = 0, cannotCloseChooser = false, isClaimable = () => true }: GrantOptions = {},
  ): void {
    const all = [rewards].flat();
    const give = (): void =>
      this.chooseRewards(all, cannotCloseChooser, (list) => {
        const received = list && isClaimable() && this.creditRewards(list, source);
        const isGot = received && (received.length > 0 || !list.length);
        if (isGot) onGranted?.(true);
        this.showRewards(received || [], done);
      });
    // Choosers wait until a fight is over.
    if (all.some((reward) => this.isChoice(reward))) this.gd.mgr_game.whenHome(give);
    else give();
  },

  /** Replaces every box with a choice and every ticket by what the player chooses; null when he closes a chooser. */
  chooseRewards(
    list: readonly CommonGetDt[],
    cannotCloseChooser: boolean,
    done: (list: readonly CommonGetDt[] | null) => void,
  ): void {
    const at = list.findIndex((reward) => this.isChoice(reward));
    if (at < 0) {
      done(list);
      return;
    }
    const box = list[at];
    this.askForChoice(box.cId, !cannotCloseChooser, (choice) => {
      if (!choice) {
        done(null);
        return;
      }
      const others = box.cNum > 1 ? [{ ...box, cNum: box.cNum - 1 }] : [];
      this.chooseRewards([...list.slice(0, at), choice, ...others, ...list.slice(at + 1)], cannotCloseChooser, done);
    });
  },

  /**
   * Lets the player choose from one box or ticket. A ticket may offer a box: closing that one returns to the ticket.
   */
  askForChoice(box: number, canClose: boolean, done: (choice: CommonGetDt | null) => void): void {
    const name = box in TICKET_ROWS ? 'layer_selectItem' : 'layer_selectWeapon';
    const picked = (choice: CommonGetDt | null): void => {
      if (!choice || !this.isChoice(choice)) done(choice);
      else
        this.askForChoice(choice.cId, true, (inner) => (inner ? done(inner) : this.askForChoice(box, canClose, done)));
    };
    this.open(name, box, canClose, picked).onFail(() => done(null));
  },

  isChoice({ cType, cId }: CommonGetDt): boolean {
    return cType === kind.item && this.getChoices(cId).length > 0;
  },

  /** A skin or pet that the player owns already. */
  isOwnedReward(reward: CommonGetDt): boolean {
    return isOwned(this.gd, reward);
  },

  /**
   * Credits rewards without showing them, and returns what was received: boxes are opened, and heroes, cards and props
   * that are owned already become shards; for skins and pets nothing comes. Only boxes with a choice open their own
   * pop-ups.
   */
  creditRewards(list: readonly CommonGetDt[], source = 0): CommonGetDt[] {
    return list.flatMap((reward) => {
      if (!this.isValidReward(reward)) {
        // Rewards may come from a server. An unknown one would break every list that shows it.
        env.error('未知奖励', JSON.stringify(reward));
        return [];
      }
      if (!isOwned(this.gd, reward)) return creditByKind[reward.cType](this.gd, { ...reward }, source);
      this.showTip(enums.tipStr.cantGet);
      return [];
    });
  },

  /** Of a gold pack the player reads the gold that was in it today. */
  withOpenGoldPack(reward: CommonGetDt): CommonGetDt {
    const { cType, cId, cNum } = reward;
    if (cType !== kind.item || !GOLD_PACKS.includes(cId)) return reward;
    return { cType, cId: item.gold, cNum: cNum * this.getMoneyBoxByDay(this.gd.mgr_game.curDay, cId) };
  },

  /** Shows received rewards, after those that are still shown. An empty list opens nothing. */
  showRewards(
    list: readonly CommonGetDt[],
    done?: () => void,
    title: EnumValue<'rewardsTitle'> = enums.rewardsTitle.received,
  ): void {
    if (!list.length) {
      done?.();
      return;
    }
    // The rewards are credited already: `done` runs even when the pop-up can't be loaded.
    this.gd.mgr_game.whenHome(() => this.open('layer_commonGet', title, list, done).onFail(() => done?.()));
  },

  /** The reward for a code of gear: "w_12" is a weapon. */
  readGearCode(code: string): CommonGetDt {
    const [letter, id] = code.split('_');
    const isMelee = letter === 'w' && this.gd.mgr_table.getT_weaponConfig()[id]?.type === 1;
    return { cType: GEAR_CODES[letter] ?? (isMelee ? kind.meleeW : kind.lrW), cId: Number(id), cNum: 1 };
  },

  /** Credits gear by its codes, and returns it as rewards. */
  getEquipByEquipList(codes: readonly string[]): CommonGetDt[] {
    return this.creditRewards(codes.map((code) => this.readGearCode(code)));
  },

  /** What a box or ticket lets the player choose from; empty for other items. */
  getChoices(box: number): CommonGetDt[] {
    const tables = this.gd.mgr_table;
    if (box in TICKET_ROWS) return tables.getT_otherConfig()[TICKET_ROWS[box]].data.map(parseReward);
    const { choice, gradeNum = [] } = tables.getT_itemConfig()[box] ?? {};
    if (!choice) return [];
    return gradeNum.map((id) =>
      choice === 'gear' ? this.readGearCode(String(id)) : { cType: kind[choice], cId: Number(id), cNum: 1 },
    );
  },
});
