import type { GameTool } from './GameTool';

/** A group of `GameTool`'s methods. `this` is the whole `GameTool`, so the methods need explicit return types. */
export const toolMixin = <T extends object>(methods: T & ThisType<GameTool>): T => methods;
