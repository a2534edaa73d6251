'use dom';

import L from 'leaflet';
import { Colors } from '@/ui/tokens';
import 'leaflet/dist/leaflet.css';
import type { DOMProps } from 'expo/dom';
import { useEffect, useEffectEvent, useRef } from 'react';
import type { Point } from './point';

type HomeMapProps = Point & {
  /** Called when the pin was dropped somewhere else. */
  onMove: (latitude: number, longitude: number) => Promise<void>;
  tiles: string;
  attribution: string;
  /** Settings of the web view in which phones show the map. */
  dom: DOMProps;
};

const PIN = `<svg width="36" height="44" viewBox="0 0 36 44">
  <path d="M18 43C18 43 34 27 34 17A16 16 0 0 0 2 17C2 27 18 43 18 43Z" fill="#DC2626" stroke="#fff" stroke-width="2"/>
  <circle cx="18" cy="17" r="6" fill="#fff"/>
</svg>`;

/** A map with one pin that can be dragged. When the point changes, the map is built again with the new point in the middle. */
export default function HomeMap({ latitude, longitude, onMove, tiles, attribution }: HomeMapProps) {
  const ground = useRef<HTMLDivElement>(null);
  const moved = useEffectEvent(({ lat, lng }: L.LatLng) => void onMove(lat, lng));
  useEffect(() => {
    const sheet = document.createElement('div');
    Object.assign(sheet.style, { position: 'absolute', inset: 0 });
    ground.current?.append(sheet);
    const map = L.map(sheet, { zoomControl: false }).setView([latitude, longitude], 16);
    map.attributionControl.setPrefix(false);
    L.control.zoom({ position: 'topright' }).addTo(map);
    // The tile service refuses browsers that don't send the address of the page.
    L.tileLayer(tiles, { maxZoom: 19, attribution, referrerPolicy: 'origin' }).addTo(map);
    const icon = L.divIcon({ html: PIN, className: '', iconSize: [36, 44], iconAnchor: [18, 43] });
    const pin = L.marker([latitude, longitude], { icon, draggable: true }).addTo(map);
    pin.getElement()?.setAttribute('aria-label', 'Home location');
    pin.on('dragend', () => moved(pin.getLatLng()));
    return () => {
      sheet.remove();
      // Wait before the map is removed, since a running zoom animation would fail without it.
      setTimeout(() => map.remove(), 500);
    };
  }, [latitude, longitude, tiles, attribution]);
  return (
    <div style={{ position: 'absolute', inset: 0, font: '14px sans-serif' }}>
      <div ref={ground} style={{ position: 'absolute', inset: 0, zIndex: 0 }} />
      {/* biome-ignore lint/correctness/noReactNativeRawText: a browser draws this on phones too */}
      <div style={hint}>Drag the pin to adjust</div>
    </div>
  );
}

const hint = {
  position: 'absolute',
  top: 8,
  left: 8,
  padding: '6px 10px',
  borderRadius: 8,
  background: 'rgba(255, 255, 255, 0.92)',
  color: Colors.textPrimary,
  pointerEvents: 'none',
} as const;
