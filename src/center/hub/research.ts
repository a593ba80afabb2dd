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

/** Columns with the weights of the possible results: cards of quality 0 to 4, then DNA. */
export const RESULT_COLUMNS = ['n', 'r', 'sr', 'ssr', 'sp', 'dna'] as const satisfies readonly (keyof LabRow)[];
const GUARANTEED_TIER = 4;

/** The research lab turns serum into zombie cards. */
export const research = hubMixin({
  /** 0 before the lab opens. */
  labLevel(): number {
    return this.netData.campBuilds[LAB]?.level ?? 0;
  },
  /** The lab's row at its current level. */
  labRow(): LabRow | null {
    return this.mgr_table.getT_instituteConfig()[this.labLevel()] ?? null;
  },
  /** The row of its next level; null after the last. */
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

  /** Counts a series of researches as one for the tasks. */
  countResearchForTasks(): void {
    if (this.netData.taskRecord.type === enums.task.studyCard) this.addTaskRecordNum(1);
    this.countTaskInAllEvents(enums.eventTaskType.studyCard, 1);
    this.gameTool.isHaveCardUpLevelRed();
  },

  /** Does one research: it costs a serum and one of the day's draws. Returns the result. */
  research(): CommonGetDt {
    this.costTopValue(SERUM_COST, topValueType.institutePower);
    const [result] = this.getAllCard(1);
    this.setZombCardGachaInfo(this.netData.zombCardGachaInfo[0] + 1);
    return result;
  },

  /** Draws and credits results. Cards that are owned already turn into shards. */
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

  /** Draws an index of `RESULT_COLUMNS`. One of `baodi` draws in a row is sure to bring a card of the best quality. */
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
