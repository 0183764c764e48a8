import '#phone/views/map/mapView';
