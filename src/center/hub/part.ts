import type { GD } from '../GD';

/** One subject of the hub: plain methods whose `this` is the whole hub. They carry written return types. */
export const hubPart = <T extends object>(methods: T & ThisType<GD>): T => methods;
