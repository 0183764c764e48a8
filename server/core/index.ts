import type { Feature } from './feature';
import { handshake, publicKey } from './sealing/keyExchange';
import { metadataServlet } from './startUp/metadataServlet';
import { metadataSync } from './sync/metadataSync';
import type { Answer } from './transport/answer';
import { controller } from './transport/controller';

/** A browser requests an icon for each document that cannot name one, such as a PDF. */
const noIcon = (): Answer => ({ status: 204, type: 'image/x-icon', body: '' });

/** The core declares its own addresses like a feature, so that no feature can use them. */
export const core: Feature = {
  actions: { 'SYNC_METADATA / METADATA_SYNC': metadataSync },
  routes: {
    '/favicon.ico': noIcon,
    '/fulfilment/MetadataServlet': metadataServlet,
    '/fulfilment/WidgetControllerServlet': controller,
    '/fulfilment/gpk': publicKey,
    '/fulfilment/hs': handshake,
  },
};
