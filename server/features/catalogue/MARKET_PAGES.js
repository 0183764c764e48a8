// The pages of the market share their styles.
const styles = document.createElement('link');
styles.rel = 'stylesheet';
styles.href = '/market/styles/market.css';
document.head.append(styles);
