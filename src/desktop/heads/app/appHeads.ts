/*
 * Registers a header of fixed height and a footer that holds a dock of fisheye menus and the
 * page's notice.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { elementWithId } from '#kit/document/markup/controls';
import { registerHeads } from '#kit/layouts/registerHeads';
import { FisheyeMenuWorkspace } from '../../docks/fisheyeMenus';
import { headerWith } from '../header/header';
import { dockFooter } from '../workspaceDock';
import './appFooter.css';

const DockFooter = dockFooter({
  hostClass: 'APP-workspacecatalogue',
  createDock: (settings) =>
    new FisheyeMenuWorkspace({ ...settings, vAlign: 'top', itemWidth: 40, curveHeight: 60 }),
});

/** Shows the notice of the page below the dock. */
class AppFooter extends DockFooter {
  override afterRender(): void {
    super.afterRender();
    const notice = elementWithId('footer-copyright');
    // A page without this element still gets the dock, only no notice.
    if (!notice) return;
    notice.textContent = frameworkText('LBL_FOOTER_NOTICE');
    // Appending moves the element itself, so its old place in the page is left without it.
    this.body.append(notice);
  }
}

const header = headerWith({ cls: 'excardheaderpanel', height: 75 });
registerHeads('EXT', 'app', { header, footer: AppFooter });
