/*
 * Makes the TABLETOP layout known and hands its header and footer to registerHeads. The strip
 * classes do the work; this layout adds its name for the templates, the footer's spacing and the
 * scrolling for right-to-left pages.
 */
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { registerHeads } from '#kit/layouts/registerHeads';
import { startTabletopAtRight } from '../rightToLeft';
import { StripFooter } from '../stripFooter';
import { StripHeader } from '../stripHeader';
import './al-tabletop-footer.vqtpl';
import './al-tabletop-header.vqtpl';
import '../workspaceStrip.css';

class TabletopHeader extends StripHeader {
  protected get layout(): string {
    return 'tabletop';
  }
}

class TabletopFooter extends StripFooter {
  protected get layout(): string {
    return 'tabletop';
  }

  protected override get spacing(): string {
    return 'vq-margintop-lg';
  }

  protected startAtRight(): void {
    startTabletopAtRight();
  }
}

registerApplicationLayout('TABLETOP');
registerHeads('JQTBS', 'tabletop', { header: TabletopHeader, footer: TabletopFooter });
