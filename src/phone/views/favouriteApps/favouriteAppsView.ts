/*
 * Draws the apps of a container from the shared metadata and lets the user launch, remove and add
 * them. Adding goes from the list of all apps to those not yet on the page, then to the window's
 * template and the window itself; once the server has the new apps, the view starts again and
 * draws everything anew. Removing takes just the one entry off the page. Loading and requests can
 * outlast the view, so the later steps check that it is still alive.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { launchState } from '#kit/layouts/launchState';
import { hideTip } from '#kit/responsive/tips';
import { nameApps, otherApps } from '#kit/views/appRecords';
import { whenLoaded } from '#kit/windows/failedModule';
import { type AppContainer, type AppRecord, appContainers } from '#metadata/holders/appContainers';
import { systemPreferences } from '#metadata/preferences/preferences';
import { WidgetView } from '../widgetView';
import { appIdAt } from './appIdAt';
import './favouriteAppsView.css';

/**
 * In milliseconds, as jQuery's `fadeOut` expects.
 */
const fadeTime = 400;

/**
 * Ids from the page are text, so an APP_ID of 12 must be compared as "12".
 */
const isApp = (appId: string) => (app: AppRecord) => String(app.APP_ID) === appId;

/**
 * A type alone loads nothing, so the module still waits for the dynamic import below.
 */
type Changes = typeof import('./changes');

/** The first screen of most phones shows no favourites, so the code that changes them loads with the first change. */
const whenChangeable = (run: (changes: Changes) => void) =>
  whenLoaded('The change of favourite apps', import('./changes'), run);

/** Shows the apps of a container, including those that the user has added. */
export class FavouriteAppsView extends WidgetView {
  declare widgetID: string;
  declare favAppMD: AppContainer;
  declare childapps: AppRecord[];
  /** "Y" lets the user add apps. */
  favAppsReq?: unknown;
  declare FAVOURITE_APPS: string;
  declare DEFAULT_APPS: string;
  /** The apps in the window. */
  declare winApps: AppRecord[];
  private window?: JQuery;

  override initialize(): void {
    super.initialize();
    // The window hangs on the body, outside the view's element, so it has to be removed
    // separately. The member is read only when the view ends, since no window exists yet.
    this.own(() => this.window?.remove());
  }

  /**
   * Runs again after apps have been added, and then reads the container anew. A container without
   * metadata counts as one without apps.
   */
  protected override start(): void {
    this.widgetID = this.widgetId;
    const container = appContainers.getAppContainerMetadata(this.widgetID);
    this.favAppMD = (container ?? {}) as AppContainer;
    this.childapps = this.favAppMD.CHILD_APPS ?? [];
    this.favAppsReq = this.favAppMD.FAV_APPS_REQ_IND;
    this.render();
  }

  render(): void {
    const { BUNDLE_KEY } = this.favAppMD;
    for (const label of ['FAVOURITE_APPS', 'DEFAULT_APPS'] as const) {
      this[label] = bundleText(BUNDLE_KEY, label, VRB.getFWBundleKey());
    }
    nameApps(this.childapps, BUNDLE_KEY);
    // The view itself is the template's context, so the labels and apps must be set before this
    // call.
    this.draw('favouriteApps.vqtpl', this, (markup) => this.renderFavourite(markup));
  }

  /**
   * Each drawing replaces the elements, so the handlers have to be attached again here.
   */
  renderFavourite(markup: string): void {
    const container = $(this.elem).empty().prop('innerHTML', markup);
    this.showWhetherEmpty();
    const icons = container.find('[data-element-id="vq-app-icon"]');
    if (systemPreferences.getDevice() === 'D') {
      icons.on('mouseenter mouseleave', ({ currentTarget, type }) => {
        // The class is set from the event's type rather than flipped, so a missed event cannot
        // turn the mark's state round.
        $(currentTarget)
          .find('[data-item-id="cross"]')
          .toggleClass('close-hidden', type !== 'mouseenter');
      });
    }
    listen(pageOwner, icons, 'click', ({ currentTarget }) => {
      const app = this.childapps.find(isApp(appIdAt(currentTarget)));
      if (app) launchState.appClickHandler?.(app);
    });
    // The mark lies inside an icon that launches its app on a click, so the event must not travel
    // on.
    listen(pageOwner, container.find('[data-item-id="cross"]'), 'click', (event) => {
      event.stopPropagation();
      hideTip();
      this.closeApp(event.currentTarget);
    });
    const adder = container.find('[data-item-id="add-apps"]');
    listen(pageOwner, adder, 'click', () => this.initiateApp());
  }

  /**
   * Counts the entries on the page and not the records, because `closeApp` takes an app off the
   * page without touching `childapps`.
   */
  private showWhetherEmpty(): void {
    const container = $(this.elem);
    const hasFavourites = container.find('.vq-fav-apps').length > 0;
    container.find('[data-item-id="vq-fav-apps-empty-txt"]').toggle(!hasFavourites);
  }

  /** The server has removed the app, so it can be removed from the screen. */
  closeApp(mark: Element): void {
    const remove = () => {
      const entry = $(mark).closest('.vq-fav-apps');
      entry.fadeOut(fadeTime, () => {
        entry.remove();
        // The entry must be gone before the count, or it would still be counted. The view may have
        // ended during the fade.
        if (!this.hasEnded) this.showWhetherEmpty();
      });
    };
    whenChangeable(({ removeFavourite }) => removeFavourite(appIdAt(mark), this.widgetID, remove));
  }

  initiateApp(): void {
    // The answer may come after the view has ended, and is then dropped.
    whenChangeable(({ withAllApps }) => withAllApps(this.whileAlive(() => this.offerApps())));
  }

  private offerApps(): void {
    const apps = this.getItemsForWindow();
    if (apps.length > 0) this.FavouriteWindow(apps);
    else whenChangeable(({ tellOfNoApps }) => tellOfNoApps());
  }

  /** Returns the apps that the container does not show yet. */
  getItemsForWindow(): AppRecord[] {
    // With A1 and A2 on the page and A1, A2 and A3 in all, A3 is left.
    return otherApps($(this.elem).find('[data-app-id]').get().map(appIdAt));
  }

  FavouriteWindow(apps: AppRecord[]): void {
    // Kept in a member because the template's callback receives only the markup.
    this.winApps = apps;
    nameApps(apps, this.favAppMD.BUNDLE_KEY);
    this.draw('favouriteWindow.vqtpl', this, (markup) => this.renderFavouriteWindow(markup));
  }

  renderFavouriteWindow(markup: string): void {
    // Starting again redraws the container with the added apps.
    const finish = this.whileAlive(() => this.start());
    const show = (changes: Changes) => {
      // On a slow line, the user may have tapped again before the window came.
      if (this.window?.[0]?.isConnected) return;
      // A closed window is no longer connected to the page, so a new one may take its place here.
      this.window = changes.offerApps(markup, this.winApps, this.widgetID, finish);
    };
    whenChangeable(this.whileAlive(show));
  }
}

// Importing the module is enough to register the view.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'APP' }, FavouriteAppsView);
publish('vq.view.favAppView', FavouriteAppsView);
