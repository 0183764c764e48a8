import '#desktop/views/map/mapView';
