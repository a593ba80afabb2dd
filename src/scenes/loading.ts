import { component, type Prefab } from '../engine';
import { layer_uis } from '../views/layer_uis';
import { layer_loading } from '../views/loading/layer_loading';
import { startView } from '../views/loading/startView';

/** The start screen. */
export const loading: Prefab = {
  name: 'loading',
  spec: {
    name: 'Canvas',
    children: [
      startView,
      { ...layer_loading.prefab, components: [component(layer_loading)] },
      { ...layer_uis.prefab, components: [component(layer_uis)] },
    ],
  },
};
