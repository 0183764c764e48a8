import { id } from '#core/values/ids';
import { Component, type ComponentSettings, registerType } from '../base/component';
import './progressBar.css';

export interface ProgressBarSettings extends ComponentSettings {
  /** Between 0 and 1. */
  value?: number;
  text?: string;
}

const waitingSteps = 13;

/** Shows how much of something is done, with a text on it. */
export class ProgressBar extends Component {
  value?: number;
  text?: string;
  declare private bar: HTMLProgressElement;
  declare private label: HTMLElement;
  private stopWaiting?: () => void;

  constructor(settings?: ProgressBarSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.element.className = 'vq-progress';
    this.bar = document.createElement('progress');
    this.label = document.createElement('span');
    this.label.id = id();
    this.bar.setAttribute('aria-labelledby', this.label.id);
    this.element.append(this.bar, this.label);
    super.onRender(parent, before);
    this.updateProgress();
  }

  /** Runs again and again, for work whose end nobody knows. */
  wait(interval = 200): void {
    let step = 0;
    this.reset();
    this.stopWaiting = this.every(interval, () => {
      step = (step + 1) % (waitingSteps + 1);
      // The full bar stays for one step before it starts again.
      if (step) this.updateProgress(step / waitingSteps);
    });
  }

  reset(): void {
    this.stopWaiting?.();
    this.stopWaiting = undefined;
    this.updateProgress(0);
  }

  /** A value or text that isn't given stays as it is. */
  updateProgress(value = this.value ?? 0, text = this.text ?? ''): void {
    Object.assign(this, { value, text });
    if (!this.bar) return;
    this.bar.value = value;
    this.label.textContent = text;
  }
}

registerType('progressbar', ProgressBar);
