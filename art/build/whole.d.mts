/**
 * Declares a function implemented in plain JavaScript; it returns no promise to await.
 */
export function writeWhole(file: string, data: string | Uint8Array): void;
