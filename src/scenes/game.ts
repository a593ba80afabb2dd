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

/** A view as a part of the scene. */
const view = (type: ComponentClass, { components = [], ...spec }: NodeSpec): NodeSpec => ({
  ...spec,
  components: [...components, component(type)],
});

/** Everything after the start screen. */
export const game: Prefab = {
  name: 'game',
  spec: {
    name: 'Canvas',
    components: [component(RewardPreloader)],
    children: [
      // The world, one layer of which shows at a time, and its camera
      view(pre_camp, pre_camp.prefab),
      view(pre_map, pre_map.prefab),
      view(pre_room, pre_room.prefab),
      view(gameCamera, gameCamera.prefab),
      // Fingers on the world; buildings and containers below get their taps all the same
      view(touchZone, touchZone.prefab),
      view(layer_uis, layer_uis.prefab),
      view(layer_game, layer_game.prefab),
      view(layer_storage, { name: 'layer_storage' }),
    ],
  },
};
