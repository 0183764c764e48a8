import '#metadata/store/deviceStore';
