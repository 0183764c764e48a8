<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Zav</title>
<link rel="icon" href="data:,">
<script src="replacedFiles.js"></script>
<script>
// This stands in the page itself, because it has to work when the page's files do not come.
{
  const tellUnlessStarted = () => {
    // A text that has come later may have the same id.
    const notice = document.querySelector('body > #START_FAILURE');
    if (!notice || notice.open) return;
    notice.addEventListener('click', ({ target }) => target.matches('button') && notice.close());
    notice.addEventListener('close', () => location.reload());
    notice.showModal();
    // The browser draws nothing while it waits for a style sheet.
    stop();
  };
  addEventListener('load', tellUnlessStarted);
  setTimeout(tellUnlessStarted, 60000);
}
</script>
<script>
// A phone has its own. Scripts of this kind run in the order in which they stand in the page.
// After the style sheet, the page would stand still until that comes.
if (!window.vqContainer) document.write('<script type="module" src="js/browserPhone.js">\x3C/script>');
</script>
<link rel="stylesheet" href="styles/VQ_Home.css">
</head>
<body>
<div id="footer-copyright"></div>
<div id="START_BAR" class="sidebar-load-bar" role="progressbar" aria-label="Loading">
  <div class="sidebar-bar"></div>
</div>
<dialog id="START_FAILURE" class="vq-dialog" aria-label="Varnel Technology">
<h2>Varnel Technology</h2>
<p>The app could not start.</p>
<button type="button">Try again</button>
</dialog>
<script type="module" src="js/VQ_Home.js"></script>
</body>
</html>
