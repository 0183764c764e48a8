import { VLCR } from '#core/registries/componentRegistry';
import { ChartEngine } from './chartEngine';

// Only the phone registers the engine itself. The other bindings build their views from settings of
// their own, and wrap it.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CHART' }, ChartEngine);
