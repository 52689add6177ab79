// Plays the maps service without the internet: a calm made-up city with pins, balloons, areas and addresses.
// It has the calls that the app makes, and no more.
(() => {
  const TILE = 256;
  const SVG = 'http://www.w3.org/2000/svg';
  const PAN_MS = 300;
  /** Degrees of longitude are shorter than those of latitude up here. */
  const WIDE = 1.8;
  const ORIGIN = [55.79, 49.11];
  const COLOURS = {
    ground: '#f4f0e8',
    street: '#ffffff',
    avenue: '#fdf6dc',
    water: '#cfe3ee',
    park: '#dfe9cf',
  };

  /** Streets that the search knows, each with the place of its first house, and its village if it has one. */
  const STREETS = [
    ['улица Баумана', 55.7906, 49.1139],
    ['улица Пушкина', 55.7921, 49.1229],
    ['Кремлёвская улица', 55.7935, 49.1165],
    ['Петербургская улица', 55.7856, 49.1262],
    ['улица Николая Ершова', 55.7936, 49.1478],
    ['улица Чистопольская', 55.8192, 49.1188],
    ['улица Декабристов', 55.8262, 49.0868],
    ['проспект Победы', 55.7536, 49.2071],
    ['Оренбургский тракт', 55.745, 49.135],
    ['Лесная улица', 55.705, 49.11, 'Мирный'],
  ];
  const CITY = 'Казань';

  // ── Where things are ──

  /** Web Mercator, in pixels of the whole world at this zoom. */
  function project([latitude, longitude], zoom) {
    const size = TILE * 2 ** zoom;
    const sine = Math.sin((latitude * Math.PI) / 180);
    return [
      ((longitude + 180) / 360) * size,
      (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size,
    ];
  }

  function unproject([x, y], zoom) {
    const size = TILE * 2 ** zoom;
    const north = Math.PI * (1 - (2 * y) / size);
    return [(Math.atan(Math.sinh(north)) * 180) / Math.PI, (x / size) * 360 - 180];
  }

  /** The same number for the same place, so that the city stands still while the map moves. */
  const noise = (seed) => Math.abs(Math.sin(seed * 12.9898) * 43758.5453) % 1;

  // ── Objects on the map ──

  class Events {
    handlers = [];
    add(type, handler) {
      this.handlers.push({ type, handler });
      return this;
    }
    fire(type, event = {}) {
      this.handlers.filter((h) => h.type === type).forEach((h) => h.handler(event));
    }
  }

  class GeoObject {
    events = new Events();
    constructor({ geometry, properties = {} }, options = {}) {
      this.shape = geometry;
      this.geometry = { getCoordinates: () => geometry.coordinates };
      this.properties = { get: (name) => properties[name] };
      this.options = options;
    }
  }

  class Placemark extends GeoObject {
    constructor(coordinates, properties, options) {
      super({ geometry: { type: 'Point', coordinates }, properties }, options);
    }
  }

  class Polygon extends GeoObject {
    constructor(geometry, properties, options) {
      super({ geometry, properties }, options);
    }
  }

  class Collection {
    items = [];
    constructor(changed = () => undefined) {
      this.changed = changed;
    }
    add(item) {
      this.items.push(...[item].flat());
      this.changed();
      return this;
    }
    remove(item) {
      this.items = this.items.filter((known) => known !== item);
      this.changed();
      return this;
    }
    removeAll() {
      this.items = [];
      this.changed();
      return this;
    }
    get(index) {
      return this.items[index];
    }
    getLength() {
      return this.items.length;
    }
    /** Everything to draw, with what stands inside clusters. */
    flat() {
      return this.items.flatMap((item) => (item instanceof Collection ? item.flat() : [item]));
    }
  }

  class Clusterer extends Collection {
    constructor(options = {}) {
      super();
      this.options = options;
    }
  }

  // ── The map ──

  class YMap {
    events = new Events();
    geoObjects = new Collection(() => this.draw());
    container = { fitToViewport: () => this.draw() };

    constructor(element, { center, zoom, controls = [] }, { autoFitToViewport } = {}) {
      this.host = typeof element === 'string' ? document.getElementById(element) : element;
      this.center = center;
      this.zoom = zoom;
      this.root = this.host.appendChild(document.createElement('ymaps'));
      this.root.style.cssText =
        `display:block;position:relative;width:100%;height:100%;overflow:hidden;touch-action:none;` +
        `background:${COLOURS.ground};font:14px/18px Onest,system-ui;color:#1d1b1a`;
      this.picture = this.root.appendChild(document.createElementNS(SVG, 'svg'));
      this.picture.style.cssText = 'position:absolute;inset:0;width:100%;height:100%';
      this.pins = this.root.appendChild(document.createElement('div'));
      if (controls.includes('zoomControl')) this.addZoomButtons();
      this.letDrag();
      if (autoFitToViewport === 'always') new ResizeObserver(() => this.draw()).observe(this.root);
      this.draw();
    }

    getCenter() {
      return this.center;
    }
    getZoom() {
      return this.zoom;
    }
    setCenter(center, zoom = this.zoom) {
      this.center = center;
      this.zoom = zoom;
      this.draw();
      return Promise.resolve();
    }
    setZoom(zoom) {
      return this.setCenter(this.center, zoom);
    }
    destroy() {
      this.root.remove();
    }

    panTo(target) {
      const from = this.center;
      const started = performance.now();
      return new Promise((done) => {
        const step = (now) => {
          const part = Math.min(1, (now - started) / PAN_MS);
          const eased = 1 - (1 - part) ** 3;
          this.setCenter(from.map((value, i) => value + (target[i] - value) * eased));
          if (part < 1) return requestAnimationFrame(step);
          this.events.fire('actionend');
          done();
        };
        requestAnimationFrame(step);
      });
    }

    addZoomButtons() {
      const box = this.root.appendChild(document.createElement('div'));
      box.style.cssText = 'position:absolute;left:12px;top:40%;display:grid;gap:8px;z-index:3';
      for (const [sign, label, step] of [
        ['+', 'Приблизить', 1],
        ['−', 'Отдалить', -1],
      ]) {
        const button = box.appendChild(document.createElement('button'));
        button.textContent = sign;
        button.ariaLabel = label;
        button.style.cssText =
          'width:44px;height:44px;border:0;border-radius:22px;background:#fff;font-size:22px;box-shadow:0 2px 8px #0003';
        button.onclick = () => {
          this.setZoom(Math.min(18, Math.max(4, this.zoom + step)));
          this.events.fire('actionend');
        };
      }
    }

    letDrag() {
      let last;
      this.root.addEventListener('pointerdown', (e) => {
        if (!e.target.closest('button')) last = [e.clientX, e.clientY];
      });
      this.root.addEventListener('pointermove', (e) => {
        if (!last || !e.buttons) return;
        const [x, y] = project(this.center, this.zoom);
        this.setCenter(unproject([x - e.clientX + last[0], y - e.clientY + last[1]], this.zoom));
        last = [e.clientX, e.clientY];
        this.moved = true;
      });
      for (const end of ['pointerup', 'pointercancel', 'pointerleave']) {
        this.root.addEventListener(end, () => {
          last = undefined;
          if (this.moved) this.events.fire('actionend');
          this.moved = false;
        });
      }
    }

    draw() {
      this.balloon?.remove();
      const { clientWidth: width, clientHeight: height } = this.root;
      if (!width) return;
      const [x, y] = project(this.center, this.zoom);
      const place = (point) => {
        const [px, py] = project(point, this.zoom);
        return [px - x + width / 2, py - y + height / 2];
      };
      const [south, west] = unproject([x - width / 2, y + height / 2], this.zoom);
      const [north, east] = unproject([x + width / 2, y - height / 2], this.zoom);
      const areas = this.geoObjects.flat().filter(({ shape }) => shape.type === 'Polygon');
      this.picture.innerHTML =
        city({ south, west, north, east }, place, this.zoom) + areas.map(area(place)).join('');
      this.picture.querySelectorAll('[data-area]').forEach((path, i) => {
        path.onclick = (e) => this.openBalloon(areas[i], [e.offsetX, e.offsetY]);
      });
      this.drawPins(place);
    }

    drawPins(place) {
      const points = this.geoObjects.flat().filter(({ shape }) => shape.type === 'Point');
      this.pins.replaceChildren(
        ...points.map((object) => {
          const [left, top] = place(object.shape.coordinates);
          const pin = document.createElement('button');
          pin.ariaLabel = object.properties.get('balloonContentHeader') ?? 'Точка на карте';
          pin.style.cssText = `position:absolute;padding:0;border:0;background:none;${pinLook(object.options, left, top)}`;
          pin.onclick = () => {
            object.events.fire('click', { get: () => object });
            this.openBalloon(object, [left, top - 40]);
          };
          return pin;
        }),
      );
    }

    openBalloon(object, [left, top]) {
      this.balloon?.remove();
      const header = object.properties.get('balloonContentHeader');
      const body = object.properties.get('balloonContentBody');
      if (!header && !body) return;
      this.balloon = this.root.appendChild(document.createElement('div'));
      this.balloon.style.cssText =
        `position:absolute;left:${left}px;top:${top}px;transform:translate(-50%,-100%);z-index:4;max-width:240px;` +
        'padding:12px 16px;border-radius:16px;background:#fff;box-shadow:0 4px 20px #0003';
      this.balloon.innerHTML = `${header ? `<b>${header}</b>` : ''}${body ?? ''}`;
      this.balloon.onclick = () => this.balloon.remove();
    }
  }

  function pinLook(options, left, top) {
    if (options.iconLayout === 'default#image') {
      const [width, height] = options.iconImageSize;
      const [dx, dy] = options.iconImageOffset;
      return (
        `left:${left + dx}px;top:${top + dy}px;width:${width}px;height:${height}px;` +
        `background:url("${options.iconImageHref}") center/contain no-repeat`
      );
    }
    if (options.preset === 'islands#geolocationIcon') {
      return (
        `left:${left - 10}px;top:${top - 10}px;width:20px;height:20px;border-radius:50%;` +
        'background:#2f7cf6;border:3px solid #fff;box-shadow:0 0 0 8px #2f7cf633'
      );
    }
    return (
      `left:${left - 13}px;top:${top - 32}px;width:26px;height:26px;border-radius:50% 50% 50% 0;` +
      'transform:rotate(-45deg);background:#1d1b1a;border:6px solid #fff;box-shadow:0 2px 6px #0005'
    );
  }

  const path = (points, place) => `M${points.map((point) => place(point).map(Math.round).join()).join('L')}`;

  const area =
    (place) =>
    ({ shape, options }) => {
      const rings = shape.coordinates.map((ring) => `${path(ring, place)}Z`).join('');
      return (
        `<path data-area d="${rings}" fill="${options.fillColor}" stroke="${options.strokeColor}" ` +
        `stroke-width="${options.strokeWidth ?? 1}" fill-rule="${shape.fillRule ?? 'evenodd'}" opacity="${options.opacity ?? 1}" fill-opacity=".4"/>`
      );
    };

  /** Streets at uneven distances, an avenue now and then, parks between them and one winding river. */
  function city(view, place, zoom) {
    const step = 0.005 * 2 ** Math.max(0, 13 - zoom);
    const width = Math.max(2, Math.min(10, zoom - 8));
    const river = range(view.west, view.east, 0.004).map((n) => {
      const longitude = n * 0.004;
      return [55.804 + 0.004 * Math.sin(longitude * 60) + 0.002 * Math.sin(longitude * 170), longitude];
    });
    return [
      parks(view, place, step),
      zoom >= 14 ? streets(view, place, step / 3, width / 2) : '',
      streets(view, place, step, width),
      line(river, place, COLOURS.water, 12 * 2 ** (zoom - 12)),
    ].join('');
  }

  function parks({ south, west, north, east }, place, step) {
    const corners = range(south, north, step).flatMap((row) =>
      range(west, east, step * WIDE)
        .filter((column) => noise(row * 7 + column) < 0.1)
        .map((column) => [row * step, column * step * WIDE]),
    );
    return corners
      .map(([latitude, longitude]) => {
        const [left, bottom] = place([latitude, longitude]);
        const [right, top] = place([latitude + step, longitude + step * WIDE]);
        const size = `width="${right - left}" height="${bottom - top}"`;
        return `<rect x="${left}" y="${top}" ${size} rx="10" fill="${COLOURS.park}"/>`;
      })
      .join('');
  }

  /** Streets run a little askew; where one starts depends on its number only, so it stays where it is. */
  function streets({ south, west, north, east }, place, step, width) {
    const askew = 0.06;
    const along = range(south - askew, north + askew, step).map((row) => {
      const at = (longitude) => (row + noise(row) * 0.4) * step + askew * (longitude - ORIGIN[1]);
      return [row, [[at(west), west], [at(east), east]]]; // prettier-ignore
    });
    const across = range(west - askew, east + askew, step * WIDE).map((column) => {
      const at = (latitude) =>
        (column + noise(column + 0.5) * 0.4) * step * WIDE + 3 * askew * (latitude - ORIGIN[0]);
      return [column, [[south, at(south)], [north, at(north)]]]; // prettier-ignore
    });
    return [...along, ...across]
      .sort(([a], [b]) => Number(a % 5 === 0) - Number(b % 5 === 0))
      .map(([number, points]) =>
        number % 5
          ? line(points, place, COLOURS.street, width)
          : line(points, place, COLOURS.avenue, width * 2),
      )
      .join('');
  }

  function line(points, place, colour, width) {
    return `<path d="${path(points, place)}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round"/>`;
  }

  function range(from, to, step) {
    const numbers = [];
    for (let n = Math.floor(from / step) - 1; n <= Math.ceil(to / step); n++) numbers.push(n);
    return numbers;
  }

  // ── Addresses ──

  /** Houses that were found by their text: the same place has the same house when it is asked for by its point. */
  const known = [];

  function found([street, , , village], premise, coordinates) {
    return {
      geometry: { getCoordinates: () => coordinates },
      getAddressLine: () => [CITY, village, street, premise].filter(Boolean).join(', '),
      getLocalities: () => [village ?? CITY],
      getThoroughfare: () => street,
      getPremiseNumber: () => premise || undefined,
    };
  }

  function byText(text) {
    const words = text.toLowerCase().match(/[а-яё]{3,}/g) ?? [];
    const premise = /\d+[абвгдеА-Я]?(?:[кс]\d+)*/.exec(text)?.[0] ?? '';
    const places = STREETS.filter(([street]) =>
      words.some((word) => !/улиц|просп|казань/.test(word) && street.toLowerCase().includes(word)),
    ).map((street) => {
      const houses = Number.parseInt(premise || '0', 10);
      return found(street, premise, [street[1] + houses * 0.00003, street[2] + houses * 0.00005]);
    });
    known.unshift(...places);
    return places;
  }

  /** Beyond the city there are no houses; some houses have a building or a structure. */
  function byPlace(point) {
    const distance = ([latitude, longitude]) =>
      Math.hypot(latitude - point[0], (longitude - point[1]) / WIDE);
    const same = known.find(({ geometry }) => distance(geometry.getCoordinates()) < 1e-6);
    if (same) return [same];
    const [street] = [...STREETS].sort((a, b) => distance(a.slice(1)) - distance(b.slice(1)));
    if (distance(street.slice(1)) > 0.2) return [];
    const house = 1 + (Math.round(Math.abs(point[0] + point[1]) * 10_000) % 90);
    return [found(street, `${house}${house % 3 ? '' : 'к2'}${house % 5 ? '' : 'с1'}`, point)];
  }

  window.ymaps = {
    ready: (callback) => Promise.resolve().then(callback),
    Map: YMap,
    GeoObject,
    Placemark,
    Polygon,
    Clusterer,
    suggest: async (text) =>
      byText(text).map((place) => ({ value: place.getAddressLine(), displayName: place.getAddressLine() })),
    geocode: async (request, { results = 10 } = {}) => {
      const places = typeof request === 'string' ? byText(request) : byPlace(request);
      const geoObjects = new Collection().add(places.slice(0, results));
      return { geoObjects, metaData: { geocoder: { request: String(request) } } };
    },
  };
})();
