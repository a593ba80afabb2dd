export { env, memoryStore, type Env, type TextStore, type TimerHandle } from './env';
export { Node, type Point } from './node';
export { Component, componentName, type ComponentClass } from './component';
export { component, copyNode, instantiate, NodePool, type ComponentSpec, type NodeSpec } from './prefab';
export { director } from './director';
export { hasFiniteTweens, stopTweens, tween, Tween } from './tween';
export { Visual } from './visual';
export { BoxCollider, CircleCollider, Collider, PolygonCollider, type WorldShape } from './collision/colliders';
export { collisions, type ContactListener } from './collision/system';
export {
  circlesOverlap,
  distance,
  pointInPolygon,
  pointSegmentDistance,
  polygonOverlapsCircle,
  polygonsOverlap,
  Vec,
} from './geometry';
export type { SkeletonData } from './skeleton/data';
export { compileSkeleton, type CompiledSkeleton } from './skeleton/pose';
export { Skeleton, type SlotOverride } from './skeleton/skeleton';
export { app } from './app';
export type { DrawTransform } from './render/renderer';
export type { Batcher } from './render/batcher';
export type { Snapshot } from './render/snapshot';
export { redraw } from './render/redraw';
export { decodeAtlasPage } from './render/decode';
export { hasDisplay, preloadTextures, prerenderTexts } from './render/preload';
export {
  assets,
  memorySource,
  type Callback,
  type AssetKinds,
  type AssetSource,
  type Bundle,
  type JsonAsset,
  type Prefab,
} from './assets';
export { Camera } from './camera';
export type { Frame } from './frame';
export { input, type Finger, type FingerEvent } from './input/input';
export { viewport } from './viewport';
export { setUnbreakableWords, textWidth, splitWords, type FontName } from './visuals/font';
export { Label, type Align } from './visuals/label';
export { Mask } from './visuals/mask';
export { Sprite } from './visuals/sprite';
export { Blocker } from './widgets/blocker';
export { EditBox } from './widgets/edit-box';
export { Layout } from './widgets/layout';
export { PageView } from './widgets/page-view';
export { ProgressBar } from './widgets/progress-bar';
export { ScrollView } from './widgets/scroll-view';
export { audio, SilentSpeaker, type Playback } from './audio';
export { scenes } from './scenes';
export { NotFound, requests } from './requests';
