import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { ProgressBar } from '../toolkit/progress/progressBar';
import { Window } from '../toolkit/windows/window';

declare global {
  interface VqLib {
    metadataProgress: typeof MetadataProgress;
  }
}

/** Covers the page while the app's definitions load for the first time. Nobody knows how long that takes. */
export class MetadataProgress extends Component {
  declare loadProgressBar: Window;

  override initialize(): void {
    const text = frameworkText('LOADING_METADATA', 'Updating App Definitions... Please Wait..');
    const bar = new ProgressBar({ text });
    bar.wait();
    this.loadProgressBar = new Window({
      cls: 'progressWindow',
      items: bar,
      width: 400,
      modal: true,
      header: false,
      closable: false,
      draggable: false,
    });
    this.own(() => this.loadProgressBar.destroy());
  }

  showProgressBar(): void {
    this.loadProgressBar.show();
  }

  /** Destroys the display, since each sync makes its own. */
  hideProgressBar(): void {
    this.destroy();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'METADATA_DIALOG' }, MetadataProgress);
vq.lib.metadataProgress = MetadataProgress;
