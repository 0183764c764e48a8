import type { ClassFor } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import type { ViewType } from '../widgets/viewTypes';

/**
 * Bindings register their views under one of two criteria. A view is missing only if it has
 * neither.
 */
export const findViewClass = (viewType?: ViewType) =>
  viewType &&
  ((VLCR.findCmp({ COMP_TYPE: 'APP', VIEW_TYPE: viewType }) as LoadedViewClass | undefined) ??
    VLCR.getCmp({ COMP_TYPE: viewType }));

/** A binding that starts its widgets through the app loader builds all its views like this. */
type LoadedViewClass = ClassFor<{ COMP_TYPE: ViewType }>;
