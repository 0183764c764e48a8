import '#desktop/heads/desktopLayouts';
