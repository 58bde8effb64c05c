// Third-party libraries and the device's services, shared by all other scripts. This script is part of the app: content
// updates never replace it.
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
