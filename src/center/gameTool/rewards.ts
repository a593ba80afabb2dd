import { defines, enums, type TopValueType } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import type { BoardReward } from '../record';
import { pickByWeight, weightOf } from './random';
import { GOLD_PACKS } from './formulas';
import { toolMixin } from './mixin';

const kind = enums.commonType;
const item = enums.topValueType;
/** Exchanged for one of several rewards of any kind, in that row of the table; boxes hold one kind. */
const TICKET_ROWS: Readonly<Record<number, 21 | 30>> = {
  [item.exchangeTicket]: 21,
  [item.exChangeTicketCelebration]: 30,
};

/** A reward as tables write it: "7_5_100" are 100 gems. */
export function parseReward(text: string): CommonGetDt {
  const [cType, cId, cNum] = text.split('_').map(Number);
  return { cType, cId, cNum };
}

/** One of a board, whose text ends with its weight. */
export function parseBoardReward(text: string): BoardReward {
  const [type, id, num, sort] = text.split('_').map(Number);
  return { type, id, num, sort };
}

/** Where only items are given: "5_100". */
export const parseItem = (text: string): CommonGetDt => parseReward(`${kind.item}_${text}`);

/** One of several, whose texts end with their weights. */
export const drawReward = (pool: readonly string[]): CommonGetDt => parseReward(pool[pickByWeight(pool.map(weightOf))]);

interface GrantOptions {
  /** Names where it comes from, for the statistics. */
  source?: number;
  /** It won't be offered again: a chooser stays until something is chosen. */
  isFinal?: boolean;
  /** Asked once more when the player has chosen: what was taken meanwhile brings nothing. */
  isOpen?: () => boolean;
}

/** Puts a reward into the save and answers what was received. */
type Credit = (gd: GD, reward: CommonGetDt, source: number) => CommonGetDt[];

type Adder = 'addWeapon' | 'addArmor' | 'addBelt' | 'addHelmet' | 'addOrnaments' | 'addSlug';

const creditPieces =
  (add: Adder): Credit =>
  (gd, reward) => {
    for (let i = 0; i < reward.cNum; i++) gd[add](reward.cId);
    return [reward];
  };

/** Somebody who is there already brings shards. */
function creditHero(gd: GD, hero: number): CommonGetDt {
  if (!gd.gameTool.isHaveRoleInMyself(hero)) {
    gd.addFriend(hero);
    return { cType: kind.role, cId: hero, cNum: 1 };
  }
  const cNum = defines.roleGachaNum[gd.mgr_table.getT_roleConfig()[hero].quality - 1];
  gd.addRoleSuiPianBag(hero, cNum);
  return { cType: kind.roleSP, cId: hero, cNum };
}

/** Skins and pets come once. */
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

/** Boxes are opened, everything else is counted. */
function creditItem(gd: GD, reward: CommonGetDt, source: number): CommonGetDt[] {
  const tool = gd.gameTool;
  const { cId, cNum } = reward;
  const chips = (ids: number[]): CommonGetDt[] =>
    ids.flatMap((id) => creditByKind[kind.slug](gd, { cType: kind.slug, cId: id, cNum: 1 }, source));

  switch (cId) {
    case item.rSuiPianBox:
      // All for one; the box is what the player sees.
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
    // Nobody chooses for the player.
    tool.getCommonReward(reward, undefined, undefined, { source, isFinal: true });
    return [];
  }
  const { curDay } = gd.mgr_game;
  const n = GOLD_PACKS.includes(cId) ? cNum * tool.getGoldPackNumByDay(curDay) : cNum;
  gd.addTopValue(n, cId as TopValueType, source);
  return [{ ...reward, cNum: n }];
}

const GEAR_CODES: Record<string, number> = { a: kind.armor, b: kind.belt, h: kind.helmet, o: kind.ornament };

/** The one way from a reward to the save. */
export const rewards = toolMixin({
  /**
   * Gives rewards and shows them: `getCommonReward(rewards, () => claimed(), () => unlock())`. Boxes and tickets first
   * let the player choose. `got` runs in the call that credits, so that a claim or a price is kept or lost together with
   * its reward; not when the player closes a chooser, nor when he owns everything already. `done` runs once, whatever
   * happened, when nothing of it is open any more.
   */
  getCommonReward(
    rewards: CommonGetDt | readonly CommonGetDt[],
    onGranted?: (isGot: true) => void,
    done?: () => void,
    { source = 0, isFinal = false, isOpen = () => true }: GrantOptions = {},
  ): void {
    const all = [rewards].flat();
    const give = (): void =>
      this.chooseRewards(all, isFinal, (list) => {
        const received = list && isOpen() && this.creditRewards(list, source);
        const isGot = received && (received.length > 0 || !list.length);
        if (isGot) onGranted?.(true);
        this.showRewards(received || [], done);
      });
    // Nobody chooses in a fight.
    if (all.some((reward) => this.isChoice(reward))) this.gd.mgr_game.whenHome(give);
    else give();
  },

  /** Puts what the player chooses in the place of every box and ticket. Null: he has closed one. */
  chooseRewards(
    list: readonly CommonGetDt[],
    isFinal: boolean,
    done: (list: readonly CommonGetDt[] | null) => void,
  ): void {
    const at = list.findIndex((reward) => this.isChoice(reward));
    if (at < 0) {
      done(list);
      return;
    }
    const box = list[at];
    this.askForChoice(box.cId, !isFinal, (choice) => {
      if (!choice) {
        done(null);
        return;
      }
      const others = box.cNum > 1 ? [{ ...box, cNum: box.cNum - 1 }] : [];
      this.chooseRewards([...list.slice(0, at), choice, ...others, ...list.slice(at + 1)], isFinal, done);
    });
  },

  /** Lets the player pick from one box or ticket. A ticket may offer a box: whoever closes that is back at the ticket. */
  askForChoice(box: number, isFree: boolean, done: (choice: CommonGetDt | null) => void): void {
    const name = box in TICKET_ROWS ? 'layer_selectItem' : 'layer_selectWeapon';
    const picked = (choice: CommonGetDt | null): void => {
      if (!choice || !this.isChoice(choice)) done(choice);
      else this.askForChoice(choice.cId, true, (inner) => (inner ? done(inner) : this.askForChoice(box, isFree, done)));
    };
    this.open(name, box, isFree, picked).onFail(() => done(null));
  },

  isChoice({ cType, cId }: CommonGetDt): boolean {
    return cType === kind.item && this.getChoices(cId).length > 0;
  },

  /** It comes only once, and is there. */
  isOwnedReward(reward: CommonGetDt): boolean {
    return isOwned(this.gd, reward);
  },

  /**
   * Credits rewards and returns what was received, for whoever shows it in a way of its own: boxes are opened, what is
   * owned already comes as shards. What the player has to choose asks and shows itself.
   */
  creditRewards(list: readonly CommonGetDt[], source = 0): CommonGetDt[] {
    return list.flatMap((reward) => {
      if (!this.isReward(reward)) {
        // Rewards also come from afar. What no table knows would break every list that shows it.
        env.error('未知奖励', JSON.stringify(reward));
        return [];
      }
      if (!isOwned(this.gd, reward)) return creditByKind[reward.cType](this.gd, { ...reward }, source);
      this.showTip(enums.tipStr.cantGet);
      return [];
    });
  },

  /** While others are still shown, these follow: two orders may be delivered at once. Nothing opens for nothing. */
  showRewards(list: readonly CommonGetDt[], done?: () => void, title = 0): void {
    if (!list.length) {
      done?.();
      return;
    }
    // What he has is his, also when it can't be shown: whoever waits goes on.
    this.gd.mgr_game.whenHome(() => this.open('layer_commonGet', title, list, done).onFail(() => done?.()));
  },

  /** Gear by its code: "w_12" is a weapon. */
  readGearCode(code: string): CommonGetDt {
    const [letter, id] = code.split('_');
    const isMelee = letter === 'w' && this.gd.mgr_table.getT_weaponConfig()[id]?.type === 1;
    return { cType: GEAR_CODES[letter] ?? (isMelee ? kind.meleeW : kind.lrW), cId: Number(id), cNum: 1 };
  },

  getEquipByEquipList(codes: readonly string[]): CommonGetDt[] {
    return this.creditRewards(codes.map((code) => this.readGearCode(code)));
  },

  /** What the player may take out of a box or for a ticket; nothing when there is no choice. */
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
