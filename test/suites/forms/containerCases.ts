/*
 * Checks how form containers open, stack and close, through both the container manager and what
 * the binding's driver sees. Each case serves its own market with a fresh form id and opens
 * containers by `open`, which waits until the newest one has drawn its form. Where two containers
 * are needed, the same id is opened twice, and `formContList` keeps them with the newest last. The
 * manager's list is checked at once, but the page is polled, since it may follow later.
 */
import { expect, test, vi } from 'vitest';
import { VABR } from '#core/registries/handlerRegistries';
import type { OpenContainer } from '#forms/containers/openContainers';
import type { FormContainer } from '#forms/contract/container';
import { action, form, formContainer, item } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import { buttonOf, containers, untilOpen } from './containerStage';
import type { FormDriver } from './driver';
import { newFormId } from './stage';

/** Serves a container with the button "GO" and a form with the title "A new form". */
async function serveContainer() {
  // A new id for each call keeps handlers registered in one case away from the containers of
  // another.
  const content = form(newFormId(), [item('NAME', 'TEXT')], { formTitle: 'A new form' });
  const containerId = `${content.id}_CONT`;
  await openMarket({
    forms: [content],
    formContainers: [formContainer(containerId, content, { ACTIONS: [action('GO_ON')] })],
  });
  return containerId;
}

function open(containerId: string) {
  // Only asks for the container; its state comes from `untilOpen`, which also closes it after the
  // test if it is still open.
  containers.getWindow(containerId);
  return untilOpen(containerId);
}

export function containerCases(driver: FormDriver): void {
  test('a container shows its form, and its title when that comes later', async () => {
    const { form: shown } = await open(await serveContainer());
    await vi.waitFor(() => expect(driver.field(shown, 'NAME').isShown()).toBe(true));
    expect(driver.containers().map((one) => one.title())).toEqual(['A new form']);
  });

  test('disabled buttons do nothing, and enabled again they run once for a tap', async () => {
    const containerId = await serveContainer();
    const handler = vi.fn();
    // Handlers are registered by action and container id, so this must use the id that was served.
    VABR.registerHandler('GO_ON', containerId, handler);
    const { container } = await open(containerId);

    container.enableActionBtns(false);
    buttonOf(driver, 'GO_ON').click();
    // `click()` runs the listeners before it returns, so a handler called directly would already
    // show here.
    expect(handler).not.toHaveBeenCalled();

    container.enableActionBtns(true);
    // The second call is on purpose: enabling what is already enabled mustn't make one tap run the
    // handler twice.
    container.enableActionBtns(true);
    buttonOf(driver, 'GO_ON').click();
    expect(handler).toHaveBeenCalledOnce();
    // The handler can reach its container through the button in its first argument.
    expect(handler.mock.lastCall?.[0].btnRef.formContainerObj).toBe(container);
  });

  // Each way to leave gets the upper container, but `exit`, `remove` and the button work without
  // it and so must find the newest one themselves.
  test.each<[string, (container: FormContainer) => void]>([
    ['its own close', (container) => container.close()],
    ['exit', () => containers.exit()],
    ['remove', () => containers.remove()],
    ['its close button', () => buttonOf(driver, 'Close').click()],
  ])('a container goes with its form by %s, and the one below is active', async (_, leave) => {
    const containerId = await serveContainer();
    const below = await open(containerId);
    // `buttonOf` looks in the newest container, so the button has to be found before the second
    // one opens.
    const opener = buttonOf(driver, 'GO_ON');
    // Gives the focus a known place, to which it must return at the end.
    opener.focus();
    const above = await open(containerId);

    leave(above.container);
    expect(containers.formContList).toEqual([below.container]);
    expect(containers.getActiveFormContainer()).toBe(below.container);
    await vi.waitFor(() => expect(driver.containers()).toHaveLength(1));
    // Only the upper form may end; the one below must stay usable.
    expect([below.form.hasEnded, above.form.hasEnded]).toEqual([false, true]);
    await expect.poll(() => document.activeElement).toBe(opener);
  });

  // Callers pass different objects, and each of these three leads to the same container.
  test.each<[string, (state: OpenContainer) => object]>([
    ['itself', ({ container }) => container],
    ['its button', ({ container }) => ({ btnRef: { formContainerObj: container } })],
    ['its form', ({ form: formObj }) => ({ formObj })],
  ])('exit closes the container that a caller names by %s, and later no other', async (_, name) => {
    const containerId = await serveContainer();
    const below = await open(containerId);
    const above = await open(containerId);
    const caller = name(below);
    // Names the lower container while another is on top, so closing simply the newest would fail
    // here.
    containers.exit(caller);
    expect(containers.formContList).toEqual([above.container]);
    // The named container is already gone, and this mustn't fall back to the one that is still
    // open.
    containers.exit(caller);
    expect(containers.formContList).toEqual([above.container]);
    // The manager itself names no container, so here the newest one closes.
    containers.exit(containers);
    expect(containers.formContList).toEqual([]);
  });
}
