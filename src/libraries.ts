// What all other scripts share: third-party libraries and the device layer. It ships with the app
// and is never replaced by a content update.
import Backbone from 'backbone';
import DOMPurify from 'dompurify';
import EmblaCarousel from 'embla-carousel';
import Autoplay from 'embla-carousel-autoplay';
import $ from 'jquery';
import mustache from 'mustache';
import _ from 'underscore';
import * as platform from './platform';

Object.assign(window, {
  libraries: { $, _, Autoplay, Backbone, DOMPurify, EmblaCarousel, mustache, platform },
});
