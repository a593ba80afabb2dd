import { TOP_PROP_STAR } from '../../../center/hub/props';
import type { GD } from '../../../center/GD';
import { GEAR_BAG_BY_KIND } from '../../../center/hub/gear';
import { defines, enums, type EquipType } from '../../../configs';
import { labelVariants } from '../../../ui/picture-variants';
import { statsOf, type StatKey } from '../shared/stats';

const { slug, prop } = enums.equipType;
const [skills, values, starSkills, propValues] = labelVariants.layer_equipDetails.img_descList;

/** Qualities that unlock a skill. The skill for quality 7 is listed only if the piece has at least quality 6. */
const QUALITIES_WITH_SKILL = [3, 4, 5, 6, 7];

export interface SkillLine {
  text: string;
  /** Whether the skill is unlocked. Gear and chips unlock skills by quality, props by stars. */
  isActive: boolean;
}

/** Content of the details pop-up for a piece of gear, a chip or a prop. */
export interface PieceDetails {
  title: string;
  name: string;
  intro: string;
  /** Quality that determines the colour of the ribbon behind the name. */
  ribbon: number;
  level: number;
  /** Maximum level; 0 for a piece without levels. */
  cap: number;
  /** Number of stars; 0 for everything except props. */
  star: number;
  headings: readonly [values: string, skills: string];
  stats: Partial<Record<StatKey, number>>;
  skills: SkillLine[];
  /** Whether the piece belongs to a gear set. */
  isSuit: boolean;
}

function gearSkills({ gameTool }: GD, family: number, quality: number): SkillLine[] {
  const shownQualities = QUALITIES_WITH_SKILL.filter((one) => one < QUALITIES_WITH_SKILL.at(-1)! || quality >= one - 1);
  return shownQualities.flatMap((one) => {
    const skill = gameTool.getGearSkill(family, one);
    return skill ? [{ text: gameTool.getESkillStr(skill), isActive: quality >= one }] : [];
  });
}

function propDetails(gd: GD, rowId: number, isPreview: boolean): PieceDetails | null {
  const row = gd.mgr_table.getT_propInfoConfig()[rowId];
  const owned = gd.netData.propBag[rowId];
  if (!row || !(owned || isPreview)) return null;
  const { level, star } = isPreview ? { level: 1, star: TOP_PROP_STAR } : owned;
  return {
    title: '道具详情',
    name: row.name,
    intro: row.info,
    ribbon: row.quality + 3,
    level,
    cap: defines.propMaxLevel[row.quality - 1],
    star,
    headings: [propValues, starSkills],
    stats: { [row.selfAdd[0]]: gd.gameTool.getPropBonus(rowId, level, star) },
    skills: row.skill.map(([minStars, skill]) => ({
      text: `星级${minStars}:${gd.gameTool.getESkillStr(skill, 1)}`,
      isActive: star >= minStars,
    })),
    isSuit: false,
  };
}

/** Returns null for an unknown piece. In a preview, the piece is at level 1, and a prop has all its stars. */
export function detailsOf(
  gd: GD,
  kind: EquipType,
  key: number,
  rowId: number,
  isPreview: boolean,
): PieceDetails | null {
  const { gameTool, mgr_table } = gd;
  if (kind === prop) return propDetails(gd, rowId, isPreview);
  const common = { headings: [values, skills] as const, star: 0 };
  if (kind === slug) {
    const row = mgr_table.getT_slugInfoConfig()[rowId];
    if (!row?.id) return null;
    const { name, intro, quality } = row;
    const lines = gearSkills(gd, row.eMode, quality);
    const stats = statsOf(kind, row);
    return {
      ...common,
      title: '芯片详情',
      name,
      intro,
      ribbon: quality,
      level: 1,
      cap: 0,
      stats,
      skills: lines,
      isSuit: false,
    };
  }
  if (!GEAR_BAG_BY_KIND[kind] || !gameTool.getGearRow(kind, rowId)?.id) return null;
  const level = gd.pieceOf(kind, key)?.level ?? 1;
  const row = gameTool.getGearByLevel(kind, rowId, level);
  const { name, intro, quality } = row;
  return {
    ...common,
    title: '装备详情',
    name,
    intro,
    ribbon: quality,
    level,
    cap: gameTool.getMaxLevelByQuality(quality),
    stats: statsOf(kind, row),
    skills: gearSkills(gd, row.eMode, quality),
    isSuit: gameTool.isSuitPiece(row),
  };
}
