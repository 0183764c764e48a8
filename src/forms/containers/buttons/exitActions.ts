import { VABR } from '#core/registries/handlerRegistries';
import type { ContainerMetadata, OpeningConfig, Placement } from '../../contract/container';
import { leaveForm } from '../cancelQuestion';
import { containerConstants } from '../containerConstants';
import { closeContainer, type OpenContainer } from '../openContainers';

export const exitActionOf = (metadata: ContainerMetadata, config: OpeningConfig): string | null =>
  config.EXIT_ACTION || metadata.EXIT_ACTION || null;

/** Without a handler of business code, the exit action CUSTOM does nothing. */
export const hasExit = ({ exitAction, containerId }: OpenContainer): boolean =>
  exitAction !== containerConstants.CUSTOM ||
  Boolean(VABR.getHandler(containerConstants.CLOSE, containerId));

/** Leaves a container with its own exit action, whichever container was built last. */
export function leaveContainer(state: OpenContainer, placement?: Placement): void {
  const { container, containerId, form, exitAction } = state;
  if (exitAction === containerConstants.CANCEL) leaveForm(form, () => closeContainer(container));
  else if (exitAction !== containerConstants.CUSTOM) closeContainer(container);
  else {
    const { appWidget, formConRenderType } = placement ?? {};
    const config = { formObj: form, containerId, formConRenderType, appWidget };
    VABR.executeHandler(containerConstants.CLOSE, containerId, config);
  }
}
