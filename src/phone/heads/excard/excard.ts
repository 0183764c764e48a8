/*
 * Builds the header and footer of the 'excard' layout, where the header passes the named
 * workspaces to its template and then makes the resulting strip work.
 */
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { namedWorkspaces } from '#kit/layouts/namedWorkspaces';
import { registerHeads } from '#kit/layouts/registerHeads';
import { Footer } from '../footer';
import { Header } from '../header';
import { startExcardAtRight } from '../rightToLeft';
import { bindWorkspaceStrip } from '../workspaceStrip';
import './al-excard-footer.vqtpl';
import './al-excard-header.vqtpl';
import '../userPanel';
import '../workspaceStrip.css';

/** The header has a strip of cards, one for each workspace. */
class ExcardHeader extends Header {
  protected get layout(): string {
    return 'excard';
  }

  protected override getContext(): object {
    // The spread copies own properties only, so getters and methods from a prototype do not reach
    // the template through this object.
    return { ...super.getContext(), EXCARD_WORKSPACES: namedWorkspaces() };
  }

  override applyTemplate(markup: string): void {
    super.applyTemplate(markup);
    // Binding follows the base class's handling of the markup, which brings the cards.
    bindWorkspaceStrip(this.parentElem, startExcardAtRight);
  }
}

class ExcardFooter extends Footer {
  protected get layout(): string {
    return 'excard';
  }
}

registerApplicationLayout('EXCARD');
registerHeads('JQTBS', 'excard', { header: ExcardHeader, footer: ExcardFooter });
