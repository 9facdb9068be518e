/**
 * Offers the calls benchmark, whose measure comes from measureInPage, given the path of
 * callsInPage.ts.
 */
const measureInPage = require('../lib/measureInPage');

module.exports = [{ name: 'calls', aim: 1.2, measure: measureInPage(require.resolve('./callsInPage.ts')) }];
