import type { GameMgr } from './GameMgr';

/** Defines a group of `GameMgr`'s methods. Their `this` is the whole manager, so they need explicit return types. */
export const gameMixin = <T extends object>(methods: T & ThisType<GameMgr>): T => methods;
