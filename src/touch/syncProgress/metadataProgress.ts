import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import './metadataProgress.css';

const stepTime = 200;

/** Covers the page while the app's definitions load for the first time. How long that takes is unknown. */
class MetadataProgress extends Component {
  private overlay?: JQuery;
  private timer?: ReturnType<typeof setInterval>;

  showProgressBar(): void {
    if (this.overlay) return;
    const overlay = $('<div class="preload_sync" role="status">').appendTo(document.body);
    this.overlay = overlay;
    // The template may arrive after the overlay has gone, and then draws nothing visible.
    drawTemplate(
      'preload_sync.vqtpl',
      { text: frameworkText('LOADING_METADATA', 'Updating App Definitions... Please Wait..') },
      (markup) => overlay.html(markup),
    );
    this.showProgressAnimation();
  }

  /** A template may contain a progress bar, which fills over and over. */
  private showProgressAnimation(): void {
    let width = 0;
    this.timer = setInterval(() => {
      width = width >= 100 ? 0 : width + 5;
      $('.progress-bar').css('width', `${width}%`);
    }, stepTime);
  }

  /** Resets the overlay, since the next sync may show it again. */
  hideProgressBar(): void {
    clearInterval(this.timer);
    this.overlay?.remove();
    this.overlay = undefined;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'METADATA_DIALOG' }, MetadataProgress);
publish('vq.lib.metadataProgress', MetadataProgress);
