import { registerHeads } from '#kit/layouts/registerHeads';
import { drawTemplate } from '#kit/views/drawTemplate';
import { TouchHeader } from '../heads/header';
import { drawWorkspaceStrip } from '../strip/workspaceStrip';
import './tabHeader.css';

/** Shows the user's details and a strip of the workspaces. */
class TabHeader extends TouchHeader {
  override getHeaderDOM(): void {
    drawTemplate('card_header_template.vqtpl', this.getContext(), (markup) => {
      this.applyTemplate(markup);
      drawWorkspaceStrip(this.parentElem);
    });
  }
}

registerHeads('JQM', 'tab', { header: TabHeader });
