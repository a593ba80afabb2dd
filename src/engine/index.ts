export { env, memoryStore, type Env, type TextStore, type TimerHandle } from './env';
export { Node, type Point } from './node';
export { Component, componentName, type ComponentClass } from './component';
export { component, copyNode, instantiate, NodePool, type ComponentSpec, type NodeSpec } from './prefab';
export { director } from './director';
export { stopTweens, tween, Tween } from './tween';
export { Visual } from './visual';
export { BoxCollider, CircleCollider, Collider, PolygonCollider, type WorldShape } from './collision/colliders';
export { collisions, type ContactListener } from './collision/system';
export {
  circlesMeet,
  distance,
  pointInPolygon,
  pointSegmentDistance,
  polygonMeetsCircle,
  polygonsMeet,
  segmentsCross,
  Vec,
} from './geometry';
export type { SkeletonData } from './skeleton/data';
export { compileSkeleton, type CompiledSkeleton } from './skeleton/pose';
export { Skeleton, type SlotChoice } from './skeleton/skeleton';
