import type { GameMgr } from './GameMgr';

/** One subject of the running game: plain methods whose `this` is the whole. They carry written return types. */
export const gameMixin = <T extends object>(methods: T & ThisType<GameMgr>): T => methods;
