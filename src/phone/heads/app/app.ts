/*
 * Supplies the header and footer of the 'app' layout by adapting the strip versions, and registers
 * both at import under the key that their layout getters return.
 */
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { registerHeads } from '#kit/layouts/registerHeads';
import { startAppAtRight } from '../rightToLeft';
import { StripFooter } from '../stripFooter';
import { StripHeader } from '../stripHeader';
import './al-app-footer.vqtpl';
import './al-app-header.vqtpl';
import '../workspaceStrip.css';

class AppHeader extends StripHeader {
  protected get layout(): string {
    return 'app';
  }

  /** In this layout a handler that replaces the logo's action gets the logo's element. */
  protected override goHome(logo: Element): void {
    // A falsy answer from askContainer ends the action here, so the home page stays closed.
    if (this.askContainer(logo)) this.showHome();
  }
}

class AppFooter extends StripFooter {
  protected get layout(): string {
    return 'app';
  }

  protected startAtRight(): void {
    startAppAtRight();
  }
}

registerApplicationLayout('APP');
registerHeads('JQTBS', 'app', { header: AppHeader, footer: AppFooter });
