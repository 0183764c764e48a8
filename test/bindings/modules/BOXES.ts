import '../lower/box.css';
