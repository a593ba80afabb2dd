/** Choices for filtering crystals by quality. */
export const QUALITIES = [
  [0, '所有'],
  [1, '一级'],
  [2, '二级'],
  [3, '三级'],
  [4, '四级'],
  [5, '五级'],
  [6, '六级'],
] as const;
