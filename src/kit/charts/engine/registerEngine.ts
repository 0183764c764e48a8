import { VLCR } from '#core/registries/componentRegistry';
import { ChartEngine } from './chartEngine';

// Other bindings than the phone's build their views from settings of their own, and wrap the engine.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CHART' }, ChartEngine);
