import type { LabRow } from '../../../content/economy/lab';
import { defines, enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from '../gameTool/random';
import { BUILDING_HP } from './camp';
import { hubMixin } from './mixin';

const LAB = 'campBuild_8';

const { commonType, topValueType } = enums;
const { costInstitutePower: SERUM_COST } = defines;

/** Columns with the weights of the possible results: cards of quality 0 to 4, and DNA. */
export const RESULT_COLUMNS = ['n', 'r', 'sr', 'ssr', 'sp', 'dna'] as const satisfies readonly (keyof LabRow)[];
const GUARANTEED_TIER = 4;

/** The research lab turns serum into zombie cards. */
export const research = hubMixin({
  /** The lab's level, or 0 if the lab isn't open yet. */
  labLevel(): number {
    return this.netData.campBuilds[LAB]?.level ?? 0;
  },
  /** The table row for the lab's current level. */
  labRow(): LabRow | null {
    return this.mgr_table.getT_instituteConfig()[this.labLevel()] ?? null;
  },
  /** The table row for the next level, or null at the maximum level. */
  nextLabRow(): LabRow | null {
    return this.mgr_table.getT_instituteConfig()[this.labLevel() + 1] ?? null;
  },
  upLevelLab(): void {
    const [, , cores] = this.labRow()!.upLevelDt;
    this.updateCampBuild(LAB, this.labLevel() + 1, BUILDING_HP);
    this.costTopValue(cores, topValueType.instituteCore);
  },

  hasSerum(): boolean {
    return this.netData.institutePower >= SERUM_COST;
  },
  isResearchLimitReached(): boolean {
    const [draws, limit] = this.netData.zombCardGachaInfo;
    return draws >= limit;
  },

  /** Adds 1 to all tasks that count research. In a series of draws, only the first one counts. */
  countResearchForTasks(): void {
    if (this.netData.taskRecord.type === enums.task.studyCard) this.addTaskRecordNum(1);
    this.countTaskInAllEvents(enums.eventTaskType.studyCard, 1);
    this.gameTool.isHaveCardUpLevelRed();
  },

  /** Draws a card or DNA and returns it. This costs serum and one of the day's draws. */
  research(): CommonGetDt {
    this.costTopValue(SERUM_COST, topValueType.institutePower);
    const [result] = this.getAllCard(1);
    this.setZombCardGachaInfo(this.netData.zombCardGachaInfo[0] + 1);
    return result;
  },

  /** Draws results and credits them. If the player already owns a card, the player gets shards instead. */
  getAllCard(times: number): CommonGetDt[] {
    return Array.from({ length: times }, () => {
      const tier = this.drawCardTier();
      const { dnaNum } = this.labRow()!;
      const dna = { cType: commonType.item, cId: topValueType.instituteDNA, cNum: dnaNum };
      const card = randomInArray(this.gameTool.getCardsOfQuality(tier));
      const [result] = this.gameTool.creditRewards([card ? { cType: commonType.zombCard, cId: card, cNum: 1 } : dna]);
      return result;
    });
  },

  /**
   * Draws a result and returns its index in `RESULT_COLUMNS`. After at most `baodi` draws, a card of the best quality
   * is guaranteed.
   */
  drawCardTier(): number {
    const row = this.labRow()!;
    if (row.baodi > 0) {
      const count = this.netData.zombCardGachaNum + 1;
      this.setZombCardGachaNum(count >= row.baodi ? 0 : count);
      if (count >= row.baodi) return GUARANTEED_TIER;
    }
    const tier = pickByWeight(RESULT_COLUMNS.map((name) => row[name]));
    if (tier === GUARANTEED_TIER) this.setZombCardGachaNum(0);
    return tier;
  },
});
