import type { HeroUnit } from './heroUnit';

/**
 * Defines a group of methods for `HeroUnit`. The methods need explicit return types, because inferred types would be
 * circular.
 */
export const heroMixin = <T extends object>(methods: T & ThisType<HeroUnit>): T => methods;
