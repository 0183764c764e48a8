import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListAnswer, readListAnswer } from '#core/store/listAnswer';
import { ownGlobal } from '#core/values/ownGlobal';
import type { FormManager } from '#forms/manager/formManager';
import { setNoDataResponse } from '../../common/lists/answers';
import { addressValue } from '../../common/screens/addressValue';
import '../../common/styles/screenParts';
import { decodeForTemplates } from '../../common/values/decodeTexts';
import { offerProduct } from './choices';
import './Incident_Prod_template.vqtpl';
import './product.css';
import type { ProductDetails, ProductRecord, ProductSeller } from './productRecord';

declare global {
  interface VqZav {
    /** The product that the user reports, once it has loaded. */
    incidentProductDet?: ProductDetails;
    productSellers?: ProductSeller[];
    /** The form on the screen, which gets the choices of each product that loads. */
    productSellersLoadFM?: FormManager;
  }
  /** Pages around the app set the product's id here. */
  var preProductId: string | undefined;
}

const widgetId = 'INCIDENT_TEMPLATE_APP';

function keepProduct({ PRODUCT_DETAILS, SELLERS }: ProductRecord = {}): void {
  vq.zav.incidentProductDet = PRODUCT_DETAILS;
  vq.zav.productSellers = SELLERS;
  const { productSellersLoadFM: form } = vq.zav;
  if (form) offerProduct(form);
}

/** Offers the choices of the product in a drawn form, now and after each load, until the form ends. */
export function followProduct(form: FormManager): void {
  vq.zav.productSellersLoadFM = form;
  form.own(() => {
    if (vq.zav.productSellersLoadFM === form) vq.zav.productSellersLoadFM = undefined;
  });
  offerProduct(form);
}

/** If the load fails, the earlier product must not be reported in its place. */
function askForProduct(params: RequestParams): RequestParams {
  keepProduct();
  const PRODUCT_ID = addressValue('preProductId') || ownGlobal('preProductId');
  return PRODUCT_ID ? Object.assign(params, { PRODUCT_ID }) : params;
}

function takeProduct(_id: string, _params: unknown, _network: unknown, answer: ListAnswer): void {
  setNoDataResponse(answer);
  decodeForTemplates(readListAnswer(answer).records);
  keepProduct(readListAnswer<ProductRecord>(answer).records[0]);
}

VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, askForProduct);
VWEH.registerHandler(widgetId, VWEC.AFTER_DATA_LOAD, takeProduct);
