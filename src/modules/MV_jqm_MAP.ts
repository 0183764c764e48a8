import '#touch/views/map/mapView';
