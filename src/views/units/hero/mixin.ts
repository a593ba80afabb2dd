import type { HeroUnit } from './heroUnit';

/** Methods of `HeroUnit` about one subject. They need written return types: otherwise the types refer to themselves. */
export const heroMixin = <T extends object>(methods: T & ThisType<HeroUnit>): T => methods;
