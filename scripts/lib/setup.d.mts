/*
 * Types for the plain JavaScript setup helpers, so that TypeScript scripts can import them with
 * checks.
 */
import type { SpawnOptions } from 'node:child_process';

export const root: string;
export function exitWhenNpmExits(): void;
export function installIfNeeded(): void;
export function run(command: string, args: string[], options?: SpawnOptions & { priority?: number }): Promise<number>;
export function findBrowser(): Promise<string>;
