import type { GD } from '../GD';

/** Defines a group of the hub's methods. Their `this` is the whole hub, so they need explicit return types. */
export const hubMixin = <T extends object>(methods: T & ThisType<GD>): T => methods;

/** Returns the method with its first argument fixed. */
export const withFirstArgument = <Id, Args extends unknown[], Answer>(
  id: Id,
  operation: (id: Id, ...args: Args) => Answer,
): ((...args: Args) => Answer) =>
  function (this: unknown, ...args) {
    return operation.call(this, id, ...args);
  };
