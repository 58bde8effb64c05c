// What all other scripts share: third-party libraries and the device layer. It ships with the app
// and is never replaced by a content update.
import Backbone from 'backbone';
import DOMPurify from 'dompurify';
import $ from 'jquery';
import mustache from 'mustache';
import _ from 'underscore';
import * as platform from './platform';

Object.assign(window, {
  libraries: { $, _, Backbone, DOMPurify, mustache, platform },
});
