import type { GameTool } from './GameTool';

/** A group of `GameTool`'s methods, whose `this` is the whole tool. They need explicit return types. */
export const toolMixin = <T extends object>(methods: T & ThisType<GameTool>): T => methods;
