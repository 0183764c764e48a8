import { beforeEach, expect, it, vi } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { holdTimers } from '#test/waiting';
import { usePrecompiledTemplates } from '../templateFixture';
import './metadataProgress';

const overlays = () => [...document.querySelectorAll('.preload_sync')];

function create() {
  const Progress = VLCR.findCmp({ COMP_TYPE: 'METADATA_DIALOG' });
  if (!Progress) throw new Error('There is no overlay.');
  return new Progress(undefined);
}

beforeEach(() => {
  vi.restoreAllMocks();
  usePrecompiledTemplates();
  document.body.innerHTML = '<i class="progress-bar"></i>';
});

it('covers the page once, and leaves nothing behind', () => {
  holdTimers();
  const progress = create();
  progress.showProgressBar();
  progress.showProgressBar();
  expect(overlays().map((overlay) => overlay.textContent.trim())).toEqual([
    'Updating App Definitions... Please Wait..',
  ]);
  const bar = document.querySelector('.progress-bar') as HTMLElement;
  const widthAfter = (time: number) => {
    vi.advanceTimersByTime(time);
    return bar.style.width;
  };
  expect([widthAfter(200), widthAfter(3800), widthAfter(200)]).toEqual(['5%', '100%', '0%']);
  progress.hideProgressBar();
  expect(overlays()).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);

  progress.showProgressBar();
  expect(overlays()).toHaveLength(1);
  progress.hideProgressBar();
});

it('a template that comes late shows nothing any more', () => {
  let arrive = (_markup: string) => {};
  vi.spyOn(vq.templateManager, 'createTemplate').mockReturnValue({
    getTemplate(callback: typeof arrive) {
      arrive = callback;
    },
  } as never);
  const progress = create();
  progress.showProgressBar();
  expect(overlays()).toHaveLength(1);
  progress.hideProgressBar();
  arrive('<p>Updating</p>');
  expect(document.body.textContent).toBe('');
});
