/** Heroes, skins and pets, and the player's title, avatar and frame. */
import type { Table } from '../table';
import { playerInfo, roleGachaInfo, roleQualityInfo, roleSkin } from './heroes';
import { petInfo, petSkill } from './pets';
import { playerHeadFrameInfo, playerHeadInfo, roleTitleInfo } from './profile';
import { roleSkillInfo } from './skills';

export const tables: Table[] = [
  playerInfo,
  roleSkin,
  roleSkillInfo,
  roleQualityInfo,
  roleGachaInfo,
  petInfo,
  petSkill,
  roleTitleInfo,
  playerHeadInfo,
  playerHeadFrameInfo,
] as Table[];
