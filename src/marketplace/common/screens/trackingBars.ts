import { zav } from '../zav';

declare global {
  interface Zav {
    enableWowProductTracking: typeof enableWowProductTracking;
    enableWowShipmentTracking: typeof enableWowShipmentTracking;
  }
}

/**
 * The delays after which the parts of each step appear. The steps of all bars are counted together, so a later bar
 * goes on where the one before has stopped.
 */
const delays = [
  { circle: '0.1s', line: '.15s' },
  { circle: '.9s', line: '1s' },
  { circle: '1.7s', line: '2s' },
  { circle: '2.8s', line: '2.8s' },
  { circle: '3.6s', line: '0.1s' },
];

/** The classes for each value of a step's `data-done`, which says how far the step has come. */
const states = new Map([
  ['0', { circle: '', line: '' }],
  ['1', { circle: '-limit', line: '-limit' }],
  ['2', { circle: '-progress', line: '' }],
  ['3', { circle: '-done', line: '-done' }],
]);

function revealed(className: string, stateClass: string, delay: string): HTMLElement {
  const element = document.createElement('i');
  element.className = `wow ${className} ${stateClass}`.trim();
  Object.assign(element.dataset, { wowDuration: '0.2s', wowDelay: delay });
  const { wowDuration, wowDelay } = element.dataset;
  Object.assign(element.style, { animationDuration: wowDuration, animationDelay: wowDelay });
  return element;
}

/** Draws the circles and lines of all bars of a kind. Steps that an earlier call has drawn stay as they are. */
function decorate(kind: string): void {
  const steps = document.querySelectorAll<HTMLElement>(`.${kind}-status li`);
  for (const [position, step] of steps.entries()) {
    const state = states.get(step.dataset.done ?? '');
    const delay = delays[position % delays.length];
    if (!state || !delay || step.querySelector('.staround')) continue;
    const classOf = (mark: string) => mark && kind + mark;
    const content = document.createElement('span');
    content.append(...step.childNodes);
    step.append(
      revealed('staline', classOf(state.line), delay.line),
      revealed('staround', classOf(state.circle), delay.circle),
      content,
    );
  }
}

const enableWowProductTracking = (): void => decorate('myorder');
const enableWowShipmentTracking = (): void => decorate('myshipmentorder');

Object.assign(zav, { enableWowProductTracking, enableWowShipmentTracking });
