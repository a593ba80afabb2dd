import type { pre_mon } from './pre_mon';

/**
 * Defines a group of methods for `pre_mon`. The methods need explicit return types, because inferred types would be
 * circular.
 */
export const zombieMixin = <T extends object>(methods: T & ThisType<pre_mon>): T => methods;
