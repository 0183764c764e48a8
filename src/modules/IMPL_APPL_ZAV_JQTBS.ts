import '#phone/heads/zav/zav';
import '#marketplace/heads/al-zav-menu-header.vqtpl';
import '#marketplace/heads/al-zav-menu-sidebar.vqtpl';
import '#marketplace/heads/al-zav-menu-footer.vqtpl';
