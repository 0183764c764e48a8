import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import type { Flag } from '#core/values/flags';
import { isEmpty } from '#core/values/kinds';
import type { AppRecord } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type Component, registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { fitWidget } from '../fitWidget';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import { AppEvaluator } from './appEvaluator';
import { AppIcon } from './appIcon';
import type { AppsOwner } from './appTypes';
import { appLabel, appsOf, isFavourite } from './containerRecord';
import { createFavouritesRegion } from './favouritesRegion';
import { FavouritesStrip } from './favouritesStrip';
import { IconPanel } from './iconPanel';
import { attachAppConfigurations } from './removeApp';

/** The name under which application code sets a value, so that the app of the next icon opens with its layout. */
const selectionKey = 'IS_DEFAULT_SHORTCUT_REQ';

/** The app views on the page. A widget may show twice: in its frame, and in a window as large as the page. */
const openViews = new Set<AppView>();

/** Shows the apps for all users, and below them those that the user has added. */
export class AppView extends Panel implements ViewOperations, AppsOwner {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ViewSettings['mvConf'];
  evaluator?: AppEvaluator;
  declare defaultApps: AppIcon[];
  declare favoriteApps: AppIcon[];
  declare private strip: FavouritesStrip;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      itemId: 'APP_VIEW_PANEL',
      header: false,
      autoScroll: true,
      defaultApps: [],
      favoriteApps: [],
    };
  }

  override initComponent(): void {
    const { widgetId, viewConf } = this;
    const icons = new IconPanel({
      name: 'app-container-north',
      region: 'center',
      items: this.buildDefaultApps(),
    });
    this.strip = new FavouritesStrip({ items: this.buildFavoriteApps() });
    const container = new Panel({
      itemId: 'app-container',
      name: `app-container_${viewConf.VIEW_MD?.VIEW_ID}`,
      header: false,
      layout: 'border',
      items: [icons, createFavouritesRegion(widgetId, this.strip)],
    });
    this.items = [container];
    super.initComponent();
    for (const event of ['add', 'remove']) {
      this.strip.on(event, () => {
        this.favoriteApps = [...this.strip.items] as AppIcon[];
      });
    }
    container.on('resize', (_container: Panel, _width: number, height: number) => {
      if (this.mvConf.findOwner('portlet')) fitWidget(this.mvConf, height);
    });
    openViews.add(this);
    this.own(() => {
      openViews.delete(this);
      for (const view of openViews) if (view.widgetId === widgetId) view.followRecord();
    });
  }

  buildDefaultApps(): AppIcon[] {
    const { widgetId, viewConf } = this;
    const apps = appsOf(widgetId);
    if (!apps.length) return [];
    const { FLD_VIEW_TYPE: VIEW_TYPE, VIEW_ID } = viewConf.VIEW_MD ?? {};
    this.evaluator = new AppEvaluator({ VIEW_TYPE, WIDGET_ID: widgetId, VIEW_ID });
    const defaultApp = this.evaluator.getDefaultApp();
    this.defaultApps = apps
      .filter((app) => !isFavourite(app))
      .map((app) => this.buildIcon(app, 'N', app.APP_ID === defaultApp));
    return this.defaultApps;
  }

  buildFavoriteApps(): AppIcon[] {
    const apps = appsOf(this.widgetId);
    if (!apps.length) return [];
    this.favoriteApps = apps.filter(isFavourite).map((app) => this.buildIcon(app, 'Y'));
    return this.favoriteApps;
  }

  getDefaultApps(): AppIcon[] {
    return this.defaultApps;
  }

  getFavoriteApps(): AppIcon[] {
    return this.favoriteApps;
  }

  /** Adds favourites. Those on show stay, since the answer to an earlier saving may have brought them. */
  addFavourites(apps: AppRecord[]): void {
    const isNew = ({ APP_ID }: AppRecord) => !this.strip.find('itemId', String(APP_ID)).length;
    this.strip.add(apps.filter(isNew).map((app) => this.buildIcon(app, 'Y')));
    this.doLayout();
  }

  /** Makes the icon of an app. */
  getFavouritesFor(md: AppRecord, widgetId: string, panel: Component, flag: Flag): AppIcon {
    const icon = new AppIcon({
      itemId: String(md.APP_ID),
      iconCls: md.APP_CSS_CLASS || 'x-default-app',
      label: appLabel(md, widgetId),
      md,
      mark: 'none',
      scope: { panel, metadata: md },
      isFavouriteApp: flag,
      defaultSelectionReq: md.APP_DEFAULT_SELECT,
      handler: AppIcon.prototype.open,
    });
    if (flag === 'Y') attachAppConfigurations(icon);
    icon.on('afterrender', () => this.openDefault(icon));
    return icon;
  }

  /** Does nothing, since the icons decide the height of the widget. */
  updateHeight(_height: number): void {}

  /** Shows the user's present favourites. */
  private followRecord(): void {
    const apps = appsOf(this.widgetId).filter(isFavourite);
    for (const icon of this.getFavoriteApps()) {
      if (!apps.some(({ APP_ID }) => String(APP_ID) === icon.itemId)) this.strip.remove(icon);
    }
    this.addFavourites(apps);
  }

  private buildIcon(app: AppRecord, flag: Flag, isDefault = false): AppIcon {
    app.APP_DEFAULT_SELECT = isDefault;
    const { mvConf, widgetId } = this;
    const panel = (mvConf.findOwner('portlet')?.items[0] as Component | undefined) ?? this;
    return this.getFavouritesFor(app, widgetId, panel, flag);
  }

  /** Opens the app if its layout was opened by the user. After a launch no app opens by itself. */
  private openDefault(icon: AppIcon): void {
    const asked = VGH.getData(selectionKey);
    if (!isEmpty(asked)) {
      icon.defaultSelectionReq = asked;
      VGH.registerHandler(selectionKey, null);
    }
    const layout = workspaceMetadata.getCurrentLayout() as { loadingMode?: string } | null;
    if (!icon.defaultSelectionReq || layout?.loadingMode !== 'L') return;
    // Delayed, since the widget is still being drawn, and the launch has to find it.
    this.later(0, () => this.evaluator?.doSelect(icon.owner, icon.itemId));
  }
}

registerType('wux-appContainer', AppView);
registerView('APP', AppView);
publish('varnel.view.appViewPanel', AppView);
