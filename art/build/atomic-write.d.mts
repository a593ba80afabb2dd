/**
 * Gives TypeScript callers the signature of the helper in `atomic-write.mjs`.
 */
export function writeAtomic(file: string, data: string | Uint8Array): void;
