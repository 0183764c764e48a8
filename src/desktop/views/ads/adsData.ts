/** The part of the marketplace for which an ads view has its ads: a workspace, a layout or a widget. */
export interface AdTarget {
  ADS_VIEW_ID: string;
  /** Only "1" has an effect. */
  PRIORITY: string;
  ADS_TARGET_TYPE: 'WSP' | 'LAY' | 'WGT';
  ADS_TARGET_ID?: string;
}

export interface Ad {
  ADS_IMAGE_NAME: string;
  PRODUCT_CODE: string;
  ADS_RULE?: string | null;
}

/** The ad shown in a workspace when no other one fits. */
interface DefaultAd {
  WORKSPACE_ID: string;
  ADS_IMAGE_NAME: string;
}

/** The server may send an empty text for an empty list. */
export interface AdsData {
  ADS_TARGET_MAP_DATA?: AdTarget[] | '';
  ADS_MAP_DATA?: Ad[] | '';
  WS_DEF_ADS_MAP_DATA?: DefaultAd[] | '';
}
