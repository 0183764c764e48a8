/*
 * Puts the showcase together from a head with actions, a list of buyers, tabs with forms and the
 * grid, and a foot with the dock. The overview is both the first tab and the widget container of
 * the current workspace, which is how other code can reach it. Opening the showcase again replaces
 * it: open windows and the container kept in shown are destroyed before a new one is built.
 */
import { AddTabButton } from '#desktop/addTabButton/addTabButton';
import { MessageWindowMgr } from '#desktop/controls/notices/messageWindowGroup';
import { FisheyeMenu } from '#desktop/docks/fisheyeMenus';
import { Component } from '#desktop/toolkit/base/component';
import { Container, type Item } from '#desktop/toolkit/base/container';
import { Store } from '#desktop/toolkit/data/store';
import type { Tabs } from '#desktop/toolkit/tabs/tabs';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { actionBar } from './actions';
import { buyers, fillDock, Overview } from './contracts';
import { buyerLists, deliveryNote, orderForm } from './forms';
import { invoices } from './invoices';
import './showcase.css';

const dockId = 'widgetCatalogContainer';

/** The dock, with the widgets that the user has closed. */
class Foot extends Component {
  override afterRender(): void {
    // The base class goes first. The host must then be in place before the menu is made, because
    // the menu finds it by its id.
    super.afterRender();
    const host = document.createElement('div');
    host.id = dockId;
    this.element.append(host);
    const dock = new FisheyeMenu({ renderTo: dockId, owner: this });
    // The dock is rendered by id and not added as a child, so its end is tied to this component
    // explicitly.
    this.own(() => dock.destroy());
    fillDock();
  }
}

function buyerList(): Item {
  // Made here and not by the list, so the destroy listener below has to end it together with the
  // list.
  const store = new Store({ fields: ['key', 'value'], data: buyers });
  return {
    region: 'west',
    title: 'Buyers',
    width: 220,
    minWidth: 150,
    split: true,
    collapsible: true,
    border: true,
    layout: 'fit',
    items: { xtype: 'recordlist', store, listeners: { destroy: () => store.destroy() } },
  };
}

/**
 * A regular function and not an arrow, since the tabs arrive as this. Five tabs are there from the
 * start, so the first added one becomes Note 1, from 5 - 4.
 */
const addTab = function (this: Tabs): void {
  this.add({ title: `Note ${this.items.length - 4}`, html: 'Nothing has been written yet.' });
  this.doLayout();
};

const createShowcase = (overview: Overview): Container =>
  new Container({
    cls: 'showcase',
    layout: 'border',
    childType: 'panel',
    renderTo: document.body,
    items: [
      {
        xtype: 'container',
        region: 'north',
        layout: 'row',
        cls: 'showcase-head',
        items: [{ xtype: 'label', text: 'Marketplace', cls: 'showcase-name' }, actionBar()],
      },
      buyerList(),
      {
        xtype: 'tabs',
        region: 'center',
        border: true,
        plugins: [new AddTabButton()],
        onAddTabClick: addTab,
        items: [overview, orderForm(), deliveryNote(), buyerLists(), invoices()],
      },
      new Foot({ region: 'south', height: 60 }),
    ],
  });

let shown: Container | undefined;

/** Shows each class of the desktop with contracts of the marketplace, and removes what was there before. */
export function openShowcase(): void {
  // Both lists are copied before the loop, because destroying a window may take it out of the list
  // being walked.
  for (const window of [...pageWindows.windows, ...MessageWindowMgr.windows]) window.destroy();
  shown?.destroy();
  const overview = new Overview();
  const workspace: object = { getWidgetContainer: () => overview };
  // Set before the showcase is built, because rendering already creates the dock, whose code can
  // then find the overview through the workspace.
  workspaceMetadata.setCurrentWorkspace(workspace);
  shown = createShowcase(overview);
}
