import './core/config/config'; // a build that lacks a setting stops here, and names it
import { restorePlace } from './shell/place';

restorePlace();
require('expo-router/entry'); // reads the address as soon as it loads
