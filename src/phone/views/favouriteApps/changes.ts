export { tellOfNoApps, withAllApps } from '#kit/views/allApps';
export { addFavourites, removeFavourite } from '#kit/views/apps';
