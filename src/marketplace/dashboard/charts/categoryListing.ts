/*
 * Opens the catalogue of a category when its row in the listing is tapped. The address is a
 * setting with the encoded id appended.
 */
import { isEmpty } from '#core/values/kinds';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { handleRowTaps } from '../../common/lists/tapHandlers';
import { getValueForKey } from '../../common/session/settings';

interface Category {
  CATEGORY_ID?: string | number;
  CATEGORY_NAME?: string;
}

/** The row with this name counts the offers without a category. */
const NO_CATEGORY = '--NA--';

function openCatalogue(_rowIndex: unknown, category?: Category): void {
  // Without an id the address would lead to no category, so such rows ignore the tap.
  if (!category || isEmpty(category.CATEGORY_ID) || category.CATEGORY_NAME === NO_CATEGORY) return;
  leaveApp(
    `${getValueForKey('MARKET_CATALOG')}${encodeURIComponent(String(category.CATEGORY_ID))}`,
  );
}

handleRowTaps('CATEGORY_WISE_LISTING_GRD_APP', openCatalogue);
