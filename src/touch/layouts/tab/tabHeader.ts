import { element } from '#kit/document/element';
import { elementWithId } from '#kit/document/markup/controls';
import { registerHeads } from '#kit/layouts/registerHeads';
import { drawTemplate } from '#kit/views/drawTemplate';
import { TouchHeader } from '../heads/header';
import { drawWorkspaceStrip } from '../strip/workspaceStrip';
import './tabHeader.css';

/** Shows the user's details and a strip of the workspaces. The title of the open one stands above its content. */
class TabHeader extends TouchHeader {
  override getHeaderDOM(): void {
    const title = element('h1', { class: 'vq-workspace-title', 'data-item-id': 'vq-ws-title' });
    elementWithId('CONTENT_DIV')?.prepend(title);
    drawTemplate('card_header_template.vqtpl', this.getContext(), (markup) => {
      this.applyTemplate(markup);
      drawWorkspaceStrip(this.parentElem);
    });
  }
}

registerHeads('JQM', 'tab', { header: TabHeader });
