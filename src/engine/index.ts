export { env, memoryStore, type Env, type TextStore, type TimerHandle } from './env';
export { Node, type Point } from './node';
export { Component, componentName, type ComponentClass } from './component';
export { component, copyNode, instantiate, NodePool, type ComponentSpec, type NodeSpec } from './prefab';
export { director } from './director';
export { stopTweens, tween, Tween } from './tween';
export { Visual } from './visual';
