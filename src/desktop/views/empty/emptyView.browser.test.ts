/*
 * Renders empty views through the general renderer and checks when the handlers registered under
 * their view ids run. The view waits 500 ms after rendering before it calls its handler, so the
 * tests replace the timers and move the clock themselves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VGH } from '#core/registries/globalHandlers';
import { MultiViewRenderer } from '../renderer/renderer';
import type { RendererSettings } from '../view';
import { EmptyView } from './emptyView';

const conf = (VIEW_ID: string) =>
  ({
    viewConf: { VIEW_MD: { VIEW_ID, FLD_VIEW_TYPE: 'EMPTY' } },
    itemId: 'W1',
  }) as RendererSettings;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('each view is drawn by the handler of its id, which can also reload it', () => {
  const reloadData = vi.fn();
  // Both views share the widget id W1, so the view id alone decides which handler draws into which
  // container.
  const shown = ['V1', 'V2'].map((id) => {
    VGH.registerHandler(
      id,
      ({ OWNER, CONTAINER_ID }: { OWNER: EmptyView; CONTAINER_ID: string }) => {
        document.getElementById(CONTAINER_ID)?.append(`Drawn by ${id}`);
        OWNER.componentHandlers = { reloadData };
      },
    );
    const renderer = new MultiViewRenderer(conf(id));
    renderer.render(document.body);
    return renderer;
  });
  vi.advanceTimersByTime(500);
  expect(shown.map(({ element }) => element.textContent)).toEqual(['Drawn by V1', 'Drawn by V2']);
  // Travels from the view to the method that the handler stored in componentHandlers, which exists
  // only once the delay has passed.
  shown[0]?.view?.reloadData?.();
  expect(reloadData).toHaveBeenCalledOnce();
  for (const renderer of shown) renderer.destroy();
});

test('a view that has gone is not drawn', () => {
  const draw = vi.fn();
  VGH.registerHandler('V3', draw);
  const renderer = new MultiViewRenderer(conf('V3'));
  renderer.render(document.body);
  expect(renderer.view).toBeInstanceOf(EmptyView);
  // Destroyed before the 500 ms are over, so the pending drawing must be dropped with the view.
  renderer.destroy();
  vi.advanceTimersByTime(500);
  expect(draw).not.toHaveBeenCalled();
});
