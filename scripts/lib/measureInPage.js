const { build } = require('esbuild'); // comes with tsx

/** Builds a file as the browser gets it, loads it into a page of the app and runs its `compare()`. */
module.exports = file => async ({ browser, app }) => {
  const { outputFiles } = await build({
    entryPoints: [file],
    bundle: true,
    write: false,
    format: 'iife',
    alias: { 'react-native': 'react-native-web' },
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
    mainFields: ['browser', 'module', 'main'],
    define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"', 'process.env': '{"EXPO_OS":"web"}' },
    loader: { '.js': 'jsx', '.png': 'empty', '.ttf': 'empty' },
  });
  const page = await browser.newPage();
  try {
    await page.goto(app);
    await page.addScriptTag({ content: outputFiles[0].text });
    return await page.evaluate('compare()');
  } finally {
    await page.close();
  }
};
