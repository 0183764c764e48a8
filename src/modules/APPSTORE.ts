import '#desktop/appStore/window/jsutil';
