import { hubMixin } from './mixin';

/**
 * Properties sent with every statistics event. These methods exist only in the WeChat build, and are currently unused.
 */
export const statistics = hubMixin({
  /** Number of tickets that the player has for the current event, and the number of the next draw. */
  curActiveDrawNum(): [tickets: number, draw: number] {
    const { celebrationInfo, turnTableInfo, openBoxTwoInfo, openBlindBoxDt } = this.netData;
    if (this.isEventOn('celebration')) return [celebrationInfo.drawTicket, celebrationInfo.drawNum + 1];
    if (this.isEventOn('turnTable')) return [turnTableInfo.drawCoin, turnTableInfo.allDrawNum + 1];
    if (this.isEventOn('keyDraw')) return [openBoxTwoInfo.keyNum, openBoxTwoInfo.drawNum + 1];
    if (this.isEventOn('blindBox')) return [openBlindBoxDt.itemNum, openBlindBoxDt.drawNum + 1];
    return [0, 1];
  },

  /** Returns the player's current state, and resets the counters for gains and expenses. */
  statsProperties(): Record<string, unknown> {
    const { netData } = this;
    const [tickets, draw] = this.curActiveDrawNum!();
    const levelOf = (building: number): number => netData.campBuilds[`campBuild_${building}`]?.level ?? 0;
    return {
      Food_Quantity: netData.food,
      Ammo_Quantity: netData.bullet,
      Material_Quantity: netData.material,
      Money_Quantity: netData.gold,
      Diamond_Quantity: netData.gem,
      Stamina_Quantity: netData.oil,
      Walkie_Talkie_Quantity: netData.talkPhone,
      Blue_Key_Quantity: netData.blueKey,
      Red_Key_Quantity: netData.purpleKey,
      Golden_Key_Quantity: netData.goldKey,
      Item_Red_Key_Quantity: netData.propPurpleKey,
      Item_Golden_Key_Quantity: netData.propGoldKey,
      Research_Medication_Quantity: netData.institutePower,
      Bandage_Quantity: netData.bandage,
      Food_Workshop_Level: levelOf(3),
      Material_Workshop_Level: levelOf(6),
      Exchange_Market_Level: levelOf(4),
      Ammunition_Workshop_Level: levelOf(5),
      Remaining_Tokens: tickets,
      Cycle_Event_Count: draw,
      Fantasy_Trip_Score: netData.carnivalInfo.giftNum,
      Laboratory_core: netData.instituteCore,
      Laboratory_dna: netData.instituteDNA,
      Breakthrough_Medal: netData.breakUpLevelItem,
      Breakthrough_certificate: netData.breakItem,
      Prop_parts: netData.propUpLevelItem,
      Level_ID: netData.surviveDay,
      Resource_change: this.upEvenItemChange(),
      versions: this.ad.disanfang.headInfo.version,
    };
  },
});
