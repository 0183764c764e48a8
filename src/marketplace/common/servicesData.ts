import { ns } from '#core/values/namespace';

// The screens of service contracts share their data under this name.
ns('zav.servicesData');
