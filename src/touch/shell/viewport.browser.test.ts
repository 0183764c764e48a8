import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { preferences } from '#metadata/preferences/preferences';
import type { ContextAppConfig } from '#workspace/contract/containers';
import type { EdgeConfig } from '#workspace/contract/viewport';
import '../layouts/tab/tabHeader';
import '../layouts/touchLayouts';
import { TouchViewport } from './viewport';

const steps: string[] = [];

const noting = (step: string) =>
  class {
    private readonly parentElem: string;
    constructor({ parentElem }: EdgeConfig) {
      this.parentElem = parentElem;
    }
    getHeaderDOM = () => this.draw();
    getFooterDOM = () => this.draw();
    private draw(): void {
      steps.push(`${step} in ${this.parentElem}`);
    }
  };

beforeAll(() => {
  for (const COMPONENT of ['cardheader', 'tabheader'] as const) {
    VLCR.registerCmp({ COMPONENT, APPLICATION_FW: 'JQM' }, noting(COMPONENT));
  }
  VLCR.registerCmp({ COMPONENT: 'cardfooter', APPLICATION_FW: 'JQM' }, noting('cardfooter'));
  VLCR.registerCmp(
    { COMP_TYPE: 'APPLICATION_CONTAINER' },
    class {
      constructor() {
        steps.push('workspaces');
      }
    },
  );
});

function open(layout: string): HTMLElement {
  preferences.setApplicaionLayout(layout);
  document.body.innerHTML = '<div id="app"><div id="CONTENT_DIV"></div></div>';
  const elem = document.querySelector('#CONTENT_DIV') as HTMLElement;
  elem.addEventListener('pageinit', (event) => {
    steps.push('pageinit');
    // The session would begin, and outlast the test.
    event.stopPropagation();
  });
  new TouchViewport({ elem });
  return elem;
}

beforeEach(() => {
  steps.length = 0;
  vi.spyOn(LOGGER, 'error').mockReturnValue();
});

it('draws the edges first, and then opens the workspaces', () => {
  const elem = open('CARD');
  expect(steps).toEqual([
    'cardheader in #HEADER_DIV',
    'cardfooter in #FOOTER_DIV',
    'workspaces',
    'pageinit',
  ]);
  expect(elem.classList).toContain('container-fluid');
});

it('a layout without a footer has the rest, and the panel of the menus comes first', () => {
  VLCR.registerCmp(
    { COMP_TYPE: 'CONTEXT_APP_PANEL' },
    class {
      constructor({ elem, dataTrancisition }: ContextAppConfig) {
        steps.push(`menus in ${elem}, ${dataTrancisition}`);
      }
    },
  );
  open('TAB');
  expect(steps).toEqual([
    'menus in #app, turn',
    'tabheader in #HEADER_DIV',
    'workspaces',
    'pageinit',
  ]);
});
