/*
 * Fills a widget with one frame, which shows the page named in the view's metadata or the ads of
 * the marketplace. Once the frame has rendered, an empty address or the default page leads to a
 * request. Its answer is narrowed to the product on show and to the ads whose rules hold, and the
 * entries go to the loader together with the frame. Workspace, layout and widget are looked up
 * when the answer arrives, so the choice follows the state at that moment.
 */
import { publish } from '#core/registries/publish';
import { decode } from '#core/values/encoding';
import { id } from '#core/values/ids';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { loadDefaultAds } from '#workspace/utilities/ads';
import { getSystemDate } from '#workspace/utilities/dates';
import { registerType } from '../../toolkit/base/component';
import { FramePanel } from '../../toolkit/frame/framePanel';
import { Panel } from '../../toolkit/panel/panel';
import { request } from '../../toolkit/requests/request';
import { QMM } from '../../widgets/multiView/multiViewModel';
import { fitWidget, heightAroundView } from '../fitWidget';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import * as rules from './adRules';
import type { AdsData } from './adsData';

const usualHeight = 200;

/** A view with this page or without any requests the ads of the marketplace. */
const defaultPage = 'quorvel/jsps/ads-default.html';

/** With this name, the page shows its own picture. */
const defaultImage = 'dummy.jsp';

const adsRequest = {
  PAGE_CODE_TYPE: 'ADS_ENGINE',
  INPUT_ACTION: 'INIT_ACTION',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_PRODUCT: 'VARNEL',
  INPUT_SUB_PRODUCT: 'VARNEL',
  PRODUCT_NAME: 'VARNEL',
};

/**
 * Entries keep this order of picture and second value, which appear joined by a comma in the
 * frame's address, as in "a.png,1".
 */
type AdEntry = [imageName: string, second: string];

const entryOf = (imageName: string): AdEntry => [imageName, '1'];

/** Shows a page, or the ads for the user and the product on show. */
export class AdsView extends Panel implements ViewOperations {
  /**
   * Declared fields produce no code of their own. An ordinary field would be set to undefined
   * after the base constructor has run, and a value assigned there would be lost.
   */
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ViewSettings['mvConf'];
  declare mvh: ViewSettings['mvh'];
  declare uri: string;
  /** The width of the page. Without one it fills the widget. */
  defaultWidth?: number;
  /** Shown until the page has loaded. */
  loadMask?: string;

  /**
   * These members offer the rule functions on each view. The view's own choice of ads goes
   * straight to isRuleMet, so replacing one of them on an instance doesn't change which ads are
   * shown.
   */
  getAllSubRules = rules.getAllSubRules;
  getQualiferValue = rules.getQualiferValue;
  isRuleQualified = rules.isRuleQualified;
  isRuleQualified_date = rules.isRuleQualified_date;
  isEqualdate = rules.isEqualdate;
  isGreater = rules.isGreater;
  isGreaterOrEqual = rules.isGreaterOrEqual;
  isLessOrEqual = rules.isLessOrEqual;
  formatDate = rules.formatDate;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  /**
   * The height is what the widget leaves after the parts around the view: 340 with 40 around it
   * gives 300. A missing height yields NaN, and this or a result of 0 falls back to the usual 200.
   */
  protected override derive(settings: ViewSettings): object {
    const { viewConf, mvConf } = settings;
    return {
      ...super.derive(settings),
      header: false,
      uri: viewConf.VIEW_MD?.FLD_DATA_SRC_ID ?? '',
      height: Number(mvConf.height) - heightAroundView(mvConf) || usualHeight,
    };
  }

  override initComponent(): void {
    const frame = new FramePanel({
      src: this.uri,
      height: this.height,
      width: this.defaultWidth,
      loadingMsg: this.loadMask,
      autoScroll: false,
      name: `${this.viewConf.VIEW_MD?.VIEW_ID}_${id()}`,
      frameTitle: this.mvh.getViewTitle(),
    });
    // The widget is fitted first, and the ads are requested only for a frame that has rendered.
    // "ads-default.html?from=desk" in the default folder still counts as the default page, because
    // the query is cut off before the comparison.
    frame.on('afterrender', () => {
      fitWidget(this.mvConf, Number(this.height));
      const [page = ''] = this.uri.split('?');
      if (!page || page === defaultPage) this.requestAds(frame);
    });
    this.items = [frame];
    super.initComponent();
  }

  /** Returns the ads for the product on show whose rules hold. */
  getAdsUrl(data: AdsData): AdEntry[] {
    const PRODUCT = this.getAdsTargetProductCode(data);
    // Without a product no ad can fit, and the empty list sends chooseAds on to the workspace's
    // own picture.
    if (!PRODUCT) return [];
    const LANGUAGE = preferences.getPrimaryLang() ?? '';
    const facts = { PRODUCT, LANGUAGE, DATE: getSystemDate() };
    return (data.ADS_MAP_DATA || [])
      .filter((ad) => ad.PRODUCT_CODE === PRODUCT && rules.isRuleMet(ad.ADS_RULE, facts))
      .map((ad) => entryOf(ad.ADS_IMAGE_NAME));
  }

  /**
   * Returns undefined if the workspace has no entry, and the caller then falls back to the default
   * picture. With several entries for one workspace, the first wins.
   */
  getWorkspaceDefAdsUrl(workspaceId: string | undefined, data: AdsData): string | undefined {
    const ads = data.WS_DEF_ADS_MAP_DATA || [];
    return ads.find(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId)?.ADS_IMAGE_NAME;
  }

  /** Returns the product whose ads the view shows. Without a target of its own, that is the one of the workspace. */
  getAdsTargetProductCode(data: AdsData): string | undefined {
    const viewId = QMM.getDefaultView(this.mvConf.itemId);
    // The first target with priority "1" for this view decides, and later ones are ignored.
    const target = (data.ADS_TARGET_MAP_DATA || []).find(
      ({ ADS_VIEW_ID, PRIORITY }) => ADS_VIEW_ID === viewId && PRIORITY === '1',
    );
    // A view without a target gets the type "WSP" here and so takes the same path as one aimed at
    // the workspace.
    const { ADS_TARGET_TYPE: type = 'WSP', ADS_TARGET_ID: targetId = '' } = target ?? {};
    if (type === 'WSP') return workspaceMetadata.getUpdatedWS()?.OD_PRODUCT;
    if (type === 'LAY') return workspaceMetadata.getUpdatedLayoutDef(targetId)?.OD_PRODUCT;
    if (type !== 'WGT') return undefined;
    // A widget has no product itself, so this goes from the widget to its default view and on to
    // that view's product code.
    return QMM.getViewMetaData(QMM.getDefaultView(targetId) ?? '')?.PRODUCT_CODE;
  }

  private requestAds(frame: FramePanel): void {
    request({
      params: adsRequest,
      signal: this.signal,
      success: ({ responseText }) => {
        // The first element carries all the lists. If the details are missing or empty, an empty
        // object takes its place, and the user still gets the default picture.
        const [data = {}] = decode(responseText).ADS_DETAILS ?? [];
        loadDefaultAds(this.chooseAds(data), 0, frame);
      },
    });
  }

  /**
   * The result has at least one entry: the fitting ads, else the workspace's own picture, else the
   * default one. For a workspace with product P and a sole ad for Q, the workspace's picture is
   * used.
   */
  private chooseAds(data: AdsData): AdEntry[] {
    const ads = this.getAdsUrl(data);
    if (ads.length) return ads;
    const workspaceId = workspaceMetadata.getUpdatedWS()?.WORKSPACE_ID;
    return [entryOf(this.getWorkspaceDefAdsUrl(workspaceId, data) ?? defaultImage)];
  }
}

registerType('quorvel-adsviewpanel', AdsView);
registerView('ADS', AdsView);
publish('vq.view.adsviewpanel', AdsView);
