<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Zav</title>
<link rel="icon" href="data:,">
<script src="replacedFiles.js"></script>
<script src="startFailure.js"></script>
<script src="standInPhone.js"></script>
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
