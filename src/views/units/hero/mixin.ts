import type { HeroUnit } from './heroUnit';

/** One subject of everybody who fights as a hero: plain methods whose `this` is the hero. They carry written return types. */
export const heroMixin = <T extends object>(methods: T & ThisType<HeroUnit>): T => methods;
