import type { pre_mon } from './pre_mon';

/** Methods of `pre_mon` about one subject. They need written return types: otherwise the types refer to themselves. */
export const zombieMixin = <T extends object>(methods: T & ThisType<pre_mon>): T => methods;
