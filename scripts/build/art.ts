/** Vite's public folder, with the built tables and pictures. */
export const ART = 'generated/public';
