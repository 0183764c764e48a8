import { LOGGER } from '#core/log/logger';

/** In milliseconds. Until then, the first screen of most bindings is there. */
const delay = 2000;

// Server scripts of any workspace build forms, but only after a tap of the user.
setTimeout(() => {
  import('../../services/formBuilder/controller').catch((error) =>
    LOGGER.error('The form builder could not be loaded', error),
  );
}, delay);
