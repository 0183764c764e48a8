import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { DocumentLayer } from '#kit/document/elements/layer';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { tellOfNoApps, withAllApps } from '#kit/views/allApps';
import { nameApps, otherApps } from '#kit/views/appRecords';
import { addFavourites, removeFavourite } from '#kit/views/apps';
import { type AppContainer, type AppRecord, appContainers } from '#metadata/holders/appContainers';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { closePopup, openPopup } from '../page/popup/popup';
import { TouchView } from '../views/touchView';
import { clearContent } from '../widgets/clearContent';
import { AppIcon } from './appIcon';
import { AppLauncher } from './appLauncher';
import './appView.css';

const idSuffix = '-appcontainer';

const isFavourite = ({ IS_FAV_APP }: AppRecord): boolean => IS_FAV_APP === 'Y';

const appIdOf = ({ id }: Element): string => id.slice(0, id.lastIndexOf('-'));

/** Shows the apps of a container, beginning with those that the user has added. */
export class AppView extends TouchView {
  declare viewMD: ViewMetadata;
  declare widgetID: string;
  workspaceID?: string;
  favAppMD?: AppContainer;
  declare groupViewObject: DocumentLayer;
  /** The apps that the open window offers. */
  declare winApps: AppRecord[];
  private window?: JQuery;

  protected override start(): void {
    this.widgetID = this.widgetId;
    this.workspaceID = this.workspaceId;
    this.favAppMD = this.container;
    this.own(() => this.window?.remove());
    this.render();
  }

  /** Read anew each time, since the server sends another record after each change. */
  private get container(): AppContainer | undefined {
    return appContainers.getAppContainerMetadata(this.widgetID) as AppContainer | undefined;
  }

  getGroupViewComponent(): HTMLElement {
    return this.groupViewObject.getLayer();
  }

  render(): void {
    this.groupViewObject = new DocumentLayer({
      eleType: 'div',
      id: this.viewMD.VIEW_ID,
      class: 'grid_view_icons appcontainer-margin',
    });
    const button = element('button', {
      type: 'button',
      id: 'add-favApps',
      class: 'add-apps vq-icon-button flaticon-expand',
      'aria-label': frameworkText('LBL_APP_MASTER', 'Add apps'),
    });
    this.groupViewObject.addLayer(button);
    const { container } = this;
    if (!container) return;
    const apps = isArray(container.CHILD_APPS) ? container.CHILD_APPS : [];
    const others = apps.filter((app) => !isFavourite(app));
    this.createDashBoardIcons([...apps.filter(isFavourite), ...others]);
    listen(pageOwner, button, 'click', () => this.initiateApp());
  }

  createDashBoardIcons(apps: AppRecord[]): void {
    const root = this.getGroupViewComponent();
    if (isEmpty(apps)) {
      root.append(element('b', {}, frameworkText('LBL_APP_NOT_FOUND')));
      return;
    }
    for (const [index, app] of apps.entries()) {
      Object.assign(app, { BUNDLE_KEY: this.container?.BUNDLE_KEY, idSuffix });
      const icon = new AppIcon({
        parentElem: this,
        iconlistener: 'iconlistener',
        icondata: app,
        additionalClass: `favapp-icon${index + 1}`,
        viewType: 'APP',
      }).getIconControlDOM();
      if (icon) root.append(this.followTaps(icon, app));
    }
  }

  private followTaps(icon: HTMLElement, appDetails: AppRecord): HTMLElement {
    listen(pageOwner, icon, 'click', (evt) => this.iconListener({ evt, appDetails }));
    listen(pageOwner, $(icon).find('.cross'), 'click', (tap) => {
      this.closeApp(tap.currentTarget);
      // Otherwise the icon would launch the app.
      return false;
    });
    return icon;
  }

  iconListener(tap: { evt: unknown; appDetails: AppRecord }): void {
    new AppLauncher(tap);
  }

  /** Lets the user add apps. */
  initiateApp(): void {
    withAllApps(
      this.whileAlive(() => {
        const apps = this.getItemsForWindow();
        if (apps.length > 0) this.favouriteWindow(apps);
        else tellOfNoApps();
      }),
    );
  }

  getItemsForWindow(): AppRecord[] {
    return otherApps($(this.getGroupViewComponent()).find('.x-app-icon').get().map(appIdOf));
  }

  favouriteWindow(apps: AppRecord[]): void {
    this.winApps = apps;
    nameApps(apps, this.favAppMD?.BUNDLE_KEY);
    this.draw('favouriteWindow.vqtpl', this, (markup) => this.renderFavouriteWindow(markup));
  }

  renderFavouriteWindow(markup: string): void {
    $('.fav-window').remove();
    const window = $(markup).appendTo(document.body);
    const [popup] = window as JQuery<HTMLElement>;
    if (!popup) return;
    this.window = window;
    window.on('popupafterclose', () => window.remove());
    listen(pageOwner, window.find('.fav-win-close'), 'click', () => closePopup(popup));
    listen(pageOwner, window.find('.vq-fav-apps-modal'), 'click', ({ currentTarget }) => {
      const mark = $(currentTarget).children().first().toggleClass('vq-fav-app-checked');
      currentTarget.ariaPressed = String(mark.hasClass('vq-fav-app-checked'));
    });
    listen(pageOwner, window.find('.add-checked-fav-apps'), 'click', ({ currentTarget }) =>
      this.saveChoice(popup, currentTarget),
    );
    openPopup(popup);
  }

  private saveChoice(window: HTMLElement, button: HTMLButtonElement): void {
    const chosen = $(window)
      .find('.vq-fav-app-checked')
      .get()
      .map((mark) => mark.parentElement?.dataset.appId);
    const apps = this.winApps.filter(({ APP_ID }) => chosen.includes(String(APP_ID)));
    if (isEmpty(apps)) return;
    // A second tap would add the apps twice.
    button.disabled = true;
    const letGoOn = () => {
      button.disabled = false;
    };
    const finish = () => {
      closePopup(window);
      this.rebuild();
    };
    addFavourites(apps, this.widgetID, this.whileAlive(finish), { refuse: letGoOn, fail: letGoOn });
  }

  /** Removes an app from the container, once the server has done so. */
  closeApp(mark: Element): void {
    const icon = mark.closest('.x-app-icon');
    const rebuild = this.whileAlive(() => this.rebuild());
    if (icon) removeFavourite(appIdOf(icon), this.widgetID, rebuild);
  }

  private rebuild(): void {
    this.render();
    clearContent(this.appendTO);
    this.appendTO.append(this.getGroupViewComponent());
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP' }, AppView);
publish('vq.lib.view.app', AppView);
