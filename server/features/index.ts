import type { Features } from '../core/join';
import { account } from './account';
import { adminHome } from './adminHome';
import { ads } from './ads';
import { apps } from './apps';
import { attachments } from './attachments';
import { bankTransfer } from './bankTransfer';
import { bookings } from './bookings';
import { catalogue } from './catalogue';
import { charts } from './charts';
import { commonTexts } from './commonTexts';
import { dashboard } from './dashboard';
import { designer } from './designer';
import { deskScreens } from './desk';
import { documents } from './documents';
import { formExamples } from './formExamples';
import { forms } from './forms';
import { gallery } from './gallery';
import { holidays } from './holidays';
import { incidentScreens } from './incidentScreens';
import { incidents } from './incidents';
import { languages } from './languages';
import { ledgerScreens } from './ledger';
import { maps } from './maps';
import { marketForms } from './marketForms';
import { messages } from './messages';
import { notices } from './notices';
import { orderDocuments } from './orderDocuments';
import { orderScreens } from './orderScreens';
import { orders } from './orders';
import { partners } from './partners';
import { payments } from './payments';
import { phone } from './phone';
import { preferences } from './preferences';
import { priceRequests } from './priceRequests';
import { productApproval } from './productApproval';
import { profile } from './profile';
import { reports } from './reports';
import { sellerHome } from './sellerHome';
import { sellerStanding } from './sellerStanding';
import { serviceScreens } from './serviceScreens';
import { services } from './services';
import { signOn } from './signOn';
import { soldOrders } from './soldOrders';
import { suppliers } from './suppliers';
import { views } from './views';
import { windows } from './windows';

/** All features of the sample marketplace. */
export const features: Features = {
  signOn,
  phone,
  account,
  commonTexts,
  languages,
  messages,
  views,
  forms,
  attachments,
  documents,
  designer,
  apps,
  partners,
  orders,
  orderDocuments,
  orderScreens,
  services,
  serviceScreens,
  incidents,
  incidentScreens,
  notices,
  productApproval,
  profile,
  bookings,
  dashboard,
  sellerStanding,
  adminHome,
  sellerHome,
  gallery,
  charts,
  maps,
  priceRequests,
  preferences,
  formExamples,
  marketForms,
  bankTransfer,
  reports,
  deskScreens,
  ledgerScreens,
  holidays,
  ads,
  payments,
  windows,
  catalogue,
  soldOrders,
  suppliers,
};
