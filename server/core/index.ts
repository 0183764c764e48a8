import type { Feature } from './feature';
import { handshake, publicKey } from './sealing/keyExchange';
import { metadataServlet } from './startUp/metadataServlet';
import { metadataSync } from './sync/metadataSync';
import { controller } from './transport/controller';

/** The core declares its own addresses as a feature does, so that no feature can take them. */
export const core: Feature = {
  actions: { 'SYNC_METADATA / METADATA_SYNC': metadataSync },
  routes: {
    '/fulfilment/MetadataServlet': metadataServlet,
    '/fulfilment/WidgetControllerServlet': controller,
    '/fulfilment/gpk': publicKey,
    '/fulfilment/hs': handshake,
  },
};
