/** Path of a Chromium. */
export function browser(): Promise<string>;
