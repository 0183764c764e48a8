import '#phone/views/favouriteApps/favouriteAppsView';
