import '#modules/FORM_CONTAINER_FRAMEWORK';
import { expect, onTestFinished, vi } from 'vitest';
import { formContainerManager as containers } from '#forms/containers/containerManager';
import { type OpenContainer, stateOf } from '#forms/containers/openContainers';
import type { FormDriver } from './driver';
import { untilAnnounced } from './stage';

export { containers };

export const openIds = () => containers.formContList.map((one) => stateOf(one)?.containerId);

/** Waits until this container is the newest and has drawn its form. The container is closed when the test ends. */
export async function untilOpen(containerId: string): Promise<OpenContainer> {
  await vi.waitFor(() => expect(openIds().at(-1)).toBe(containerId));
  const state = stateOf(containers.formContList.at(-1)) as OpenContainer;
  onTestFinished(() => {
    if (!state.lifetime.hasEnded) state.container.close();
  });
  await untilAnnounced(state.form);
  return state;
}

/** Finds a button of the newest container, or of the one at this index. */
export function buttonOf(driver: FormDriver, text: string, index = -1): HTMLElement {
  const buttons = driver.containers().at(index)?.buttons();
  const button = buttons?.find(({ textContent }) => textContent?.trim() === text);
  if (!button) throw new Error(`The container has no button "${text}".`);
  return button;
}
