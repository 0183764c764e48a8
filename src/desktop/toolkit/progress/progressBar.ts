import { id } from '#core/values/ids';
import { Component, type ComponentSettings, registerType } from '../base/component';
import './progressBar.css';

export interface ProgressBarSettings extends ComponentSettings {
  /** Lies between 0 and 1. */
  value?: number;
  text?: string;
}

/** Shows how much of something is done, with a text on it. */
export class ProgressBar extends Component {
  declare value?: number;
  declare text?: string;
  declare private bar: HTMLProgressElement;
  declare private label: HTMLElement;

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

  /** What isn't given stays as it is. */
  updateProgress(value = this.value ?? 0, text = this.text ?? ''): void {
    Object.assign(this, { value, text });
    if (!this.bar) return;
    this.bar.value = value;
    this.label.textContent = text;
  }
}

registerType('progressbar', ProgressBar);
