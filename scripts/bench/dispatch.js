/**
 * Offers the dispatch benchmark, whose measure comes from measureInPage, given the path of
 * dispatchInPage.ts.
 */
const measureInPage = require('../lib/measureInPage');

module.exports = [{ name: 'dispatch', aim: 1.5, measure: measureInPage(require.resolve('./dispatchInPage.ts')) }];
