/*
 * Lets the user tick apps that a container lacks, saves them on the server and then adds them to
 * the container's view. Opening creates the window and fires an event that fetches the list of all
 * apps, unless a list is stored already. The window shows itself once there is something to offer.
 * A save keeps it masked until the server answers: success closes it, and a refusal or failure
 * makes it usable again.
 */
import { showErrorDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { addFavourites, requestAllApps } from '#kit/views/apps';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';
import { helpHandler } from '#workspace/utilities/helpPages';
import '../../toolkit/layouts/flowLayouts';
import { Window, type WindowSettings } from '../../toolkit/windows/window';
import { buttonBar } from '../../windows/buttonBar';
import { widgetContainerOf } from '../../workspaces/widgetContainerOf';
import { AppIcon } from './appIcon';
import type { AppContainerPanel } from './appTypes';
import { appLabel } from './containerRecord';
import { IconPanel } from './iconPanel';
import { showErrorWin } from './removeApp';

interface FavouritesWindowSettings extends WindowSettings {
  activeAppContainer: AppContainerPanel;
}

/** Offers the apps that a container doesn't have yet. */
class FavouritesWindow extends Window {
  /**
   * Only declared, since a real field would wipe the value that the base constructor has set from
   * the settings.
   */
  declare activeAppContainer: AppContainerPanel;
  /** The apps that the user is adding. */
  declare selectedAppArray: AppRecord[];

  constructor(settings: FavouritesWindowSettings) {
    super(settings);
  }

  /**
   * The button bar gets the window this early because its handlers use it only when a button is
   * pressed.
   */
  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      title: frameworkText('LBL_APP_MASTER', 'Add apps'),
      modal: true,
      resizable: true,
      width: 450,
      height: 500,
      layout: 'fit',
      selectedAppArray: [],
      tools: [
        {
          id: 'help',
          qtip: frameworkText('TOOL_TIPS_HELP', 'Help'),
          handler: () => void helpHandler('appmaster_help.htm'),
        },
      ],
      ...favoritesWindow.favoriteAppActionBtn(this),
    };
  }

  override initComponent(): void {
    super.initComponent();
    const { activeAppContainer } = this;
    this.on('initiateApp', this.requestApps);
    // The window works on this container, so it must not outlive it.
    this.listen(activeAppContainer, 'destroy', () => this.destroy());
    // Takes back the mark that the opener has set. Otherwise findActiveContainer could still pick
    // this container for a later call without an argument.
    this.own(() => {
      activeAppContainer.isActiveAppContainer = false;
    });
  }

  private requestApps(): void {
    if (!isEmpty(appContainers.getAllApps())) {
      this.offerApps();
      return;
    }
    // The list is stored first, because getItemsForWindow reads it from the holder and not from
    // this answer.
    const take = (apps: AppRecord[]) => {
      appContainers.setAllApps(apps);
      this.offerApps();
    };
    // The user may close the window before the answer comes, so a late one must not touch it.
    requestAllApps(this.whileAlive(take), {
      refuse: this.whileAlive(() => this.tellOfNone()),
      fail: () => this.close(),
    });
  }

  /**
   * A list of apps isn't enough to show the window: if the container has them all already, the
   * user gets the message instead.
   */
  private offerApps(): void {
    const list = favoritesWindow.getItemsForWindow(this);
    if (!list.items.length) {
      this.tellOfNone();
      return;
    }
    this.add(list);
    this.show();
  }

  private tellOfNone(): void {
    this.close();
    const text = frameworkText('LBL_APP_NOT_FOUND', 'There are no apps to show.');
    showErrorDialog(frameworkText('LBL_MESSAGE', 'Message'), text);
  }

  /** Saves the apps. The container gets them even if the user has closed the window meanwhile. */
  saveApps(): void {
    // The ticks live on the icons, where the handler in createChoice puts them.
    const icons = this.findBy((one) => one instanceof AppIcon && one.checked) as AppIcon[];
    // A filled selectedAppArray means that a save is under way, so a second press sends nothing.
    if (!icons.length || this.selectedAppArray.length) return;
    const apps = icons.map(({ md }) => md);
    const { owner: view } = this.activeAppContainer;
    // Emptying the array lets Save work again. The icons keep their ticks, so the user can simply
    // retry.
    const letGoOn = () => {
      this.selectedAppArray = [];
      this.unmask();
    };
    this.selectedAppArray = apps;
    this.mask(frameworkText('LBL_SYNC_APPS', 'Saving your apps'));
    // Bound to the life of the view, whereas the handlers for refusal and failure change just the
    // window and are bound to that.
    const finish = view.whileAlive(() => {
      view.addFavourites(apps);
      this.close();
    });
    addFavourites(apps, view.widgetId, finish, {
      refuse: this.whileAlive(() => {
        letGoOn();
        showErrorWin();
      }),
      fail: this.whileAlive(letGoOn),
    });
  }
}

/**
 * Several containers may bear the mark, and then the last one found wins.
 */
const findActiveContainer = (): AppContainerPanel | undefined =>
  (
    widgetContainerOf()?.find('itemId', 'app-container') as AppContainerPanel[] | undefined
  )?.findLast(({ isActiveAppContainer }) => isActiveAppContainer);

/** Lets the user add apps to a container. */
export const favoritesWindow = {
  /** Server scripts first mark a container as active, and then call this without it. */
  showFavoritesWindow(activeAppContainer = findActiveContainer()): void {
    if (!activeAppContainer) {
      LOGGER.error('No app container is active, so there is none to add apps to');
      return;
    }
    const window = new FavouritesWindow({ activeAppContainer });
    // The event can be fired right away, since initComponent has already added its listener.
    window.fireEvent('initiateApp', window);
  },

  /** Makes the bar at the foot of the window. */
  favoriteAppActionBtn(window: FavouritesWindow): ReturnType<typeof buttonBar> {
    return buttonBar([
      {
        itemId: 'LBL_CANCEL',
        cssClass: 'portal_neg_btn',
        label: frameworkText('LBL_CANCEL', 'Cancel'),
        press: () => window.close(),
      },
      {
        itemId: 'LBL_SAVE',
        label: frameworkText('LBL_SAVE', 'Save'),
        press: () => window.saveApps(),
      },
    ]);
  },

  /** Makes an icon for each app that the container doesn't have. */
  getItemsForWindow({ activeAppContainer }: FavouritesWindow): IconPanel {
    const { widgetId } = activeAppContainer.owner;
    const apps = appContainers.getAllApps() ?? [];
    // The search covers the whole container, both the apps for all users and the favourites. With
    // apps 3, 7 and 9, of which 3 is above and 9 in the strip, only 7 is offered. The ids are
    // compared as text, as the icons hold them.
    const others = apps.filter(
      ({ APP_ID }) => !activeAppContainer.find('itemId', String(APP_ID)).length,
    );
    return new IconPanel({
      name: 'app-wrapper-panel',
      autoScroll: true,
      items: others.map((app) => createChoice(app, appLabel(app, widgetId))),
    });
  },
};

function createChoice(md: AppRecord, label: string): AppIcon {
  return new AppIcon({
    itemId: String(md.APP_ID),
    iconCls: md.APP_CSS_CLASS,
    label,
    md,
    // Records the tick for saveApps and keeps the click from reaching the elements around the box.
    addHandler(this: AppIcon, event: Event, element: HTMLElement) {
      this.checked = (element as HTMLInputElement).checked;
      event.stopPropagation();
    },
  });
}

publish('varnel.appContainer.favoritesWindow', favoritesWindow);
