/** Built tables and pictures: vite's public folder. */
export const ART = 'generated/public';
