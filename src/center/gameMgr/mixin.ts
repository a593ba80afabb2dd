import type { GameMgr } from './GameMgr';

/** A group of `GameMgr`'s methods, whose `this` is the whole manager. They need explicit return types. */
export const gameMixin = <T extends object>(methods: T & ThisType<GameMgr>): T => methods;
