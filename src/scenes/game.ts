import { component, type ComponentClass, type NodeSpec, type Prefab } from '../engine';
import { gameCamera } from '../views/world/gameCamera';
import { layer_game } from '../views/world/layer_game';
import { pre_camp } from '../views/world/pre_camp';
import { pre_map } from '../views/world/pre_map';
import { pre_room } from '../views/world/pre_room';
import { touchZone } from '../views/world/touchZone';
import { layer_storage } from '../views/host/layer_storage';
import { layer_uis } from '../views/host/layer_uis';
import { RewardPreloader } from '../views/rewards/rewardPreloader';

export { RunningGame } from './runningGame';

/** Adds the view's component to its prefab. */
const view = (type: ComponentClass, { components = [], ...spec }: NodeSpec): NodeSpec => ({
  ...spec,
  components: [...components, component(type)],
});

/** The scene of the game itself, after the start screen. */
export const game: Prefab = {
  name: 'game',
  spec: {
    name: 'Canvas',
    components: [component(RewardPreloader)],
    children: [
      // The world and its camera. Only one of camp, map and room is visible at a time
      view(pre_camp, pre_camp.prefab),
      view(pre_map, pre_map.prefab),
      view(pre_room, pre_room.prefab),
      view(gameCamera, gameCamera.prefab),
      // Receives touches on the world. Buildings and containers behind it can still be tapped
      view(touchZone, touchZone.prefab),
      view(layer_uis, layer_uis.prefab),
      view(layer_game, layer_game.prefab),
      view(layer_storage, { name: 'layer_storage' }),
    ],
  },
};
