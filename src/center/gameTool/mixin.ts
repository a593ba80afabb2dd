import type { GameTool } from './GameTool';

/** One subject of the rules: plain methods whose `this` is the whole. They carry written return types. */
export const toolMixin = <T extends object>(methods: T & ThisType<GameTool>): T => methods;
