import type { pre_mon } from './pre_mon';

/** One subject of a zombie's life: plain methods whose `this` is the zombie. They carry written return types. */
export const zombieMixin = <T extends object>(methods: T & ThisType<pre_mon>): T => methods;
