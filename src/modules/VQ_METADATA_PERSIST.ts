import '../metadata/store/deviceStore';
