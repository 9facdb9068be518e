/*
 * Gives the XML classes by a promise, though already imported.
 */
import { XMLBuilder, XMLParser } from 'fast-xml-parser';

export const loadXml = async () => ({ XMLBuilder, XMLParser });
