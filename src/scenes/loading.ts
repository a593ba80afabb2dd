import { component, type Prefab } from '../engine';
import '../views/host/registry';
import { layer_uis } from '../views/host/layer_uis';
import { layer_loading } from '../views/start/layer_loading';
import { startBackdrop } from '../views/start/startBackdrop';

/** The start screen. */
export const loading: Prefab = {
  name: 'loading',
  spec: {
    name: 'Canvas',
    children: [
      startBackdrop,
      { ...layer_loading.prefab, components: [component(layer_loading)] },
      { ...layer_uis.prefab, components: [component(layer_uis)] },
    ],
  },
};
