// A phone has its own. Scripts of this kind run in the order in which they stand in the page.
// After the style sheet, the page would stand still until that comes.
if (!window.vqContainer)
  document.write('<script type="module" src="js/browserPhone.js">\x3C/script>');
