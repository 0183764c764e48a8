// The catalogue and the suppliers share their styles.
const styles = document.createElement('link');
styles.rel = 'stylesheet';
styles.href = '/market/styles/market.css';
document.head.append(styles);
