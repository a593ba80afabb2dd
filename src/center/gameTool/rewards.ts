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
/** For each ticket, the table row with the rewards that the player can choose from. */
const TICKET_ROWS: Readonly<Record<number, typeof otherRow.exchangeTicket | typeof otherRow.celebrationTicket>> = {
  [item.exchangeTicket]: otherRow.exchangeTicket,
  [item.exChangeTicketCelebration]: otherRow.celebrationTicket,
};

/** Parses a reward as written in tables: "7_5_100" is 100 gems. */
export function parseReward(text: string): CommonGetDt {
  const [cType, cId, cNum] = text.split('_').map(Number);
  return { cType, cId, cNum };
}

/** Parses a reward of the celebration's board. The last number is its weight: "7_5_100_20". */
export function parseCelebrationReward(text: string): CelebrationReward {
  const [type, id, num, sort] = text.split('_').map(Number);
  return { type, id, num, sort };
}

/** Parses an item that is written without the reward kind: "5_100" is 100 gems. */
export const parseItem = (text: string): CommonGetDt => parseReward(`${kind.item}_${text}`);

/** Draws one of several rewards. The last number of each text is its weight. */
export const drawReward = (pool: readonly string[]): CommonGetDt => parseReward(pool[pickByWeight(pool.map(weightOf))]);

interface GrantOptions {
  /** Source of the reward for statistics. */
  source?: number;
  /** Whether the player must choose something to close a chooser. Set this for rewards that can't be claimed later. */
  cannotCloseChooser?: boolean;
  /**
   * Whether the reward can still be claimed. Called after the player has chosen. If it returns false, nothing is
   * credited.
   */
  isClaimable?: () => boolean;
}

/** Credits a reward to the save and returns what the player received. */
type Credit = (gd: GD, reward: CommonGetDt, source: number) => CommonGetDt[];

type Adder = 'addWeapon' | 'addArmor' | 'addBelt' | 'addHelmet' | 'addOrnaments' | 'addSlug';

const creditPieces =
  (add: Adder): Credit =>
  (gd, reward) => {
    for (let i = 0; i < reward.cNum; i++) gd[add](reward.cId);
    return [reward];
  };

/** A hero that the player already owns becomes shards. */
function creditHero(gd: GD, hero: number): CommonGetDt {
  if (!gd.gameTool.isHaveRoleInMyself(hero)) {
    gd.addFriend(hero);
    return { cType: kind.role, cId: hero, cNum: 1 };
  }
  const cNum = defines.roleGachaNum[gd.mgr_table.getT_roleConfig()[hero].quality - 1];
  gd.addRoleSuiPianBag(hero, cNum);
  return { cType: kind.roleSP, cId: hero, cNum };
}

/** The player can own each skin and each pet only once. */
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

/** Credits an item. Boxes are opened. */
function creditItem(gd: GD, reward: CommonGetDt, source: number): CommonGetDt[] {
  const tool = gd.gameTool;
  const { cId, cNum } = reward;
  const chips = (ids: number[]): CommonGetDt[] =>
    ids.flatMap((id) => creditByKind[kind.slug](gd, { cType: kind.slug, cId: id, cNum: 1 }, source));

  switch (cId) {
    case item.rSuiPianBox:
      // All shards are for the same hero. The list of rewards shows the box instead of the shards.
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
    // The player must choose the contents.
    tool.getCommonReward(reward, undefined, undefined, { source, cannotCloseChooser: true });
    return [];
  }
  const { curDay } = gd.mgr_game;
  const n = GOLD_PACKS.includes(cId) ? cNum * tool.getGoldPackNumByDay(curDay) : cNum;
  gd.addTopValue(n, cId as TopValueType, source);
  return [{ ...reward, cNum: n }];
}

const GEAR_CODES: Record<string, number> = { a: kind.armor, b: kind.belt, h: kind.helmet, o: kind.ornament };

/** Credits and shows rewards. Loot, a day's pay and recruited heroes are credited elsewhere. */
export const rewards = toolMixin({
  /**
   * Credits rewards and shows them: `getCommonReward(rewards, () => markClaimed(), () => enableButton())`. For tickets
   * and boxes with a choice, the player chooses first. `onGranted` is called synchronously with the credit, so that the
   * claim or price is saved together with the reward. `onGranted` isn't called if the player closes a chooser or
   * already owns everything. `done` is always called once, after all pop-ups are closed.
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
    // Choosers wait until the fight is over.
    if (all.some((reward) => this.isChoice(reward))) this.gd.mgr_game.whenHome(give);
    else give();
  },

  /**
   * Replaces tickets and choice boxes with the rewards that the player chooses. `done` gets null if the player closes a
   * chooser.
   */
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
   * Lets the player choose from one box or ticket. If a ticket offers a box, closing the chooser of that box returns to
   * the ticket.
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

  /** Whether the reward is a skin or pet that the player already owns. */
  isOwnedReward(reward: CommonGetDt): boolean {
    return isOwned(this.gd, reward);
  },

  /**
   * Credits rewards without showing them, and returns what the player received. Boxes are opened. Heroes, cards and
   * props that the player already owns become shards, but duplicate skins and pets give nothing. Only choice boxes open
   * pop-ups.
   */
  creditRewards(list: readonly CommonGetDt[], source = 0): CommonGetDt[] {
    return list.flatMap((reward) => {
      if (!this.isValidReward(reward)) {
        // Rewards can come from a server. An unknown one would break every list that shows it.
        env.error('未知奖励', JSON.stringify(reward));
        return [];
      }
      if (!isOwned(this.gd, reward)) return creditByKind[reward.cType](this.gd, { ...reward }, source);
      this.showTip(enums.tipStr.cantGet);
      return [];
    });
  },

  /** Replaces a gold pack with the amount of gold that it contains today, for display. */
  withOpenGoldPack(reward: CommonGetDt): CommonGetDt {
    const { cType, cId, cNum } = reward;
    if (cType !== kind.item || !GOLD_PACKS.includes(cId)) return reward;
    return { cType, cId: item.gold, cNum: cNum * this.getMoneyBoxByDay(this.gd.mgr_game.curDay, cId) };
  },

  /**
   * Shows received rewards. If other rewards are still on the screen, the new ones follow them. An empty list opens
   * nothing.
   */
  showRewards(
    list: readonly CommonGetDt[],
    done?: () => void,
    title: EnumValue<'rewardsTitle'> = enums.rewardsTitle.received,
  ): void {
    if (!list.length) {
      done?.();
      return;
    }
    // The rewards are already credited, so `done` is called even if the pop-up fails to load.
    this.gd.mgr_game.whenHome(() => this.open('layer_commonGet', title, list, done).onFail(() => done?.()));
  },

  /** The reward for a gear code: "w_12" is a weapon. */
  readGearCode(code: string): CommonGetDt {
    const [letter, id] = code.split('_');
    const isMelee = letter === 'w' && this.gd.mgr_table.getT_weaponConfig()[id]?.type === 1;
    return { cType: GEAR_CODES[letter] ?? (isMelee ? kind.meleeW : kind.lrW), cId: Number(id), cNum: 1 };
  },

  /** Credits gear by its codes and returns it as rewards. */
  getEquipByEquipList(codes: readonly string[]): CommonGetDt[] {
    return this.creditRewards(codes.map((code) => this.readGearCode(code)));
  },

  /** The rewards that a box or ticket offers. Empty for other items. */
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
