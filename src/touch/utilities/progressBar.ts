/*
 * Counts the comma-separated `urls` once, then writes the share of files that have arrived into
 * the element `progressText`, if the page has one.
 */
import { Component } from '#core/components/component';
import { publish } from '#core/registries/publish';
import { elementWithId } from '#kit/document/markup/controls';

/** Shows how much of a download has arrived. A single file has no percentage. */
class ProgressBar extends Component {
  urls?: string;
  declare totalFiles: number;

  override initialize(): void {
    // One name or none counts as 0, for which `calcPercent` returns an empty text instead of
    // dividing by it. With three names, 2 arrived files give 67.
    const { length } = this.urls?.split(',') ?? [];
    this.totalFiles = length > 1 ? length : 0;
  }

  initializeProgressBar(): void {}

  stopProgressBar(): void {}

  updateProgress(count: number): void {
    const label = elementWithId('progressText');
    if (label) label.textContent = String(this.calcPercent(count));
  }

  calcPercent(count: number): number | '' {
    return this.totalFiles ? Math.round((100 * count) / this.totalFiles) : '';
  }
}

publish('vq.lib.progressBar', ProgressBar);
