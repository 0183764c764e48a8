export { tellOfNoApps, withAllApps } from '#kit/views/allApps';
export { removeFavourite } from '#kit/views/apps';
export { offerApps } from './favouriteWindow';
